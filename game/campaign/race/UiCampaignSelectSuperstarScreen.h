#pragma once
// Chooses a superstar for the selected campaign race, among those who meet its conditions. Any value in
// m_customData_1 means that nobody was chosen before: the back key then leads to an empty versus screen.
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
