#pragma once
// The way to the player's challenges, from wherever it stands. Grey until the player's level opens them.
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
    static void ShowChallenges(); // or what the player lacks for them
    static bool AreChallengesOpen();
    static void ShowRequiredLevel();
    static std::string GetRequiredLevel(); // in two or three words

    void OnEnable() override;
};
