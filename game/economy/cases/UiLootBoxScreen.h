#pragma once
// All race cases in a row.
#include "game/shell/screens/UIScreen.h"

class UiLootBoxScreen : public UIScreen {
public:
    void OnEnable() override;
};
