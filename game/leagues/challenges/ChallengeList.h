#pragma once
// Open challenges, one card each; it fills itself. "Prefabs/SeasonChallenges" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {
class Rect;
}

struct Challenge;

class ChallengeList : public engine::Component {
public:
    engine::Ref<engine::Rect> m_cards;
    bool m_showsGain = false;                     // shows the gain of the last race, and sorts by it
    std::string m_card = "Prefabs/ChallengeItem"; // its template
    FIELDS(m_cards, ("showsGain", m_showsGain), ("card", m_card))

    using Filter = std::function<bool(const Challenge&)>;
    void Show(Filter filter); // only those that it accepts

    void OnEnable() override;

private:
    using Challenges = std::vector<std::shared_ptr<Challenge>>;
    void Refresh();
    void RefreshWith(const std::string&) { Refresh(); }
    Challenges Choose() const;
    void Fill(Challenges challenges);

    Filter m_filter;
    Challenges m_shown;
};
