#pragma once
// Who of the player's superstars rides the selected campaign race: those who meet its conditions. Opened with anything
// in m_customData_1 there is no choice yet that the versus screen could show again.
#include "game/shell/screens/UIScreen.h"

class RoasterScreenItem;
class SuperstarGrid;

class UiCampaignSelectSuperstarScreen : public UIScreen {
public:
    engine::Ref<SuperstarGrid> scroll;
    MORE_FIELDS(UIScreen, scroll)

    bool OnBackKey() override;
    void OnEnable() override;

private:
    void SuperStarSelectedEventCallBack(const std::string& charId, RoasterScreenItem& card);
};
