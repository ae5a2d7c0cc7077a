#pragma once
// The hub of the menus: the chosen superstar beside the bike, and buttons to all other screens.
#include "engine/core/Maths.h"
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
class Shape;
} // namespace engine

class LeagueEmblem;
class SuperstarPlate;

class UiHomeScreen : public UIScreen {
public:
    engine::Maybe<engine::Label> seasonNameText, userNameText, playerLevelText;
    engine::Maybe<engine::Label> m_leagueCurrentTrophyText, m_leagueNextTrophyText, m_leagueNextNameText;
    engine::Maybe<LeagueEmblem> prevLeagueIcon, nextLeagueIcon;
    engine::Maybe<engine::Shape> progressimg;
    engine::Maybe<engine::Object> m_storeBadge, m_inventoryBadge, m_roasterBadge, m_leagueBadge, m_dailyBadge;
    engine::Maybe<SuperstarPlate> m_superstar;
    engine::Maybe<engine::Object> m_upgradeSign; // while the superstar on the stage can be upgraded
    MORE_FIELDS(UIScreen, seasonNameText, userNameText, playerLevelText, m_leagueCurrentTrophyText,
                m_leagueNextTrophyText, m_leagueNextNameText, prevLeagueIcon, nextLeagueIcon, progressimg, m_storeBadge,
                m_inventoryBadge, m_roasterBadge, m_leagueBadge, m_dailyBadge, m_superstar, m_upgradeSign)
    MORE_HANDLERS(UIScreen, ShowPVPScreen, GoToStoreScreen, ShowSuperstarRoasterScreen, ShowInventoryScreen,
                  ShowLeagueScreen, ShowdDailyRewardsScreen, GoToRaceCasePopup, ShowSuperstarScreen,
                  OnFeedbackBtnClicked)

    void ShowPVPScreen();
    void GoToStoreScreen();
    void ShowSuperstarRoasterScreen();
    void ShowInventoryScreen();
    void ShowLeagueScreen();
    void ShowdDailyRewardsScreen();
    void GoToRaceCasePopup();
    void ShowSuperstarScreen(); // of the superstar on the stage
    void OnFeedbackBtnClicked();

    bool OnBackKey() override; // asks whether to quit
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Init();
    void ShowSeason(const std::string& = {});
    void ShowLeague();
    void ShowBadge();
    void ShowOffers();
    engine::Routine ShowSuperstar();
    engine::Routine DrawAhead();
};
