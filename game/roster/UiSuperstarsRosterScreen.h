#pragma once
// All superstars: first the player's own, then those that can still be won.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
}

class SuperstarGrid;

class UiSuperstarsRosterScreen : public UIScreen {
public:
    engine::Ref<engine::Label> superStarOwned_Text;
    engine::Ref<SuperstarGrid> scroll;
    MORE_FIELDS(UIScreen, superStarOwned_Text, scroll)

    void OnEnable() override;
};
