#pragma once
// The button that opens the challenges, on several screens. Grey until the player's level opens them.
// "Prefabs/ChallengesFlag" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Icon;
}

class ChallengesFlag : public engine::Component {
public:
    engine::Ref<engine::Icon> m_flagImage;
    FIELDS(m_flagImage)
    HANDLERS(OnClick_ChallengesButton)

    void OnClick_ChallengesButton();
    static void ShowChallenges(); // or the level that they need
    static bool AreChallengesOpen();
    static void ShowRequiredLevel();
    static std::string GetRequiredLevel(); // as a short text

    void OnEnable() override;
};
