#pragma once
// All open challenges and how far the player's tier of the season is.
#include "game/shell/UIScreen.h"

namespace engine {
class Label;
class Shape;
} // namespace engine

class UiChallengesProgressScreen : public UIScreen {
public:
    engine::Ref<engine::Label> tierProgression_Text, currentTier_Text;
    engine::Ref<engine::Shape> currentTierProgressFiller;
    MORE_FIELDS(UIScreen, tierProgression_Text, currentTier_Text, currentTierProgressFiller)
    MORE_HANDLERS(UIScreen, Continue)
    void Continue();

    void OnEnable() override;

private:
    void ShowTier(const std::string&);
};
