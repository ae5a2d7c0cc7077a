#pragma once
// All open challenges, one card each; it fills itself. "Prefabs/SeasonChallenges" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Rect;
}

class ChallengeList : public engine::Component {
public:
    engine::Ref<engine::Rect> m_cards;
    bool m_showsGain = false; // of the last race, and what advanced in it comes first
    FIELDS(m_cards, ("showsGain", m_showsGain))

    void OnEnable() override;

private:
    void Refresh(const std::string&);
    void Fill();
};
