#pragma once
// The hub of multiplayer: ranked or unranked, the player's league and the next reward on its road. After a ranked race
// it shows what the race brought.
#include "OpponentSearch.h"
#include "game/shell/screens/UIScreen.h"

#include <vector>

namespace engine {
class Label;
}

class LeaguePanel;
class RoasterScreenItem;
class RoasterScreenItemGroup;

class UiPVPScreen : public UIScreen {
public:
    engine::Ref<engine::Object> m_RankedGo, m_UnrankedGo;
    engine::Ref<engine::Label> m_modeTitle, m_seasonName;
    engine::Ref<LeaguePanel> m_league;
    engine::Ref<RoasterScreenItemGroup> m_superstars; // the first three that the player owns
    engine::Ref<engine::Object> m_quickRace;
    // What a ranked race has changed
    engine::Ref<engine::Object> m_layerAboveHUD, m_raceResult;
    engine::Ref<engine::Label> m_CupText;
    std::vector<engine::Ref<engine::Label>> m_keyTexts; // named like the keys' currencies
    MORE_FIELDS(UIScreen, m_RankedGo, m_UnrankedGo, m_modeTitle, m_seasonName, m_league, m_superstars, m_quickRace,
                m_layerAboveHUD, m_raceResult, m_CupText, m_keyTexts)
    MORE_HANDLERS(UIScreen, OnNextClick, OnPrevClick, OnPlayClick, LeaguButtonPressed, LoadChallengePopup,
                  LoadMathmakingScreen, SkipRaceResult)

    void SetRaceType(int gameMode);
    void OnNextClick();
    void OnPrevClick();
    void OnPlayClick();
    void LeaguButtonPressed();
    void LoadChallengePopup();
    void LoadMathmakingScreen(); // a quick race
    void SkipRaceResult();       // ends AfterGameOverEffects at once

    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    void OnFrame() override { m_search.ShowOn(*m_quickRace, "KEY_QUICK_RACE"); }

private:
    void ShowSeason();
    void ShowSuperstar(const std::string&, RoasterScreenItem&);
    void ShowWaitingRewards();
    void ShowRoadScreen();
    bool ShowGains(); // false: nothing has changed
    engine::Routine AfterGameOverEffects();
    void LeaveRaceResult();
    void BlockInput(bool isOn);

    int currentIndex = 1;         // 1 ranked, 0 unranked
    bool m_hasOpened = false;     // OnStart tells the news of the first visit
    bool m_isTellingNews = false; // PramotionDemotionScreen is open, and returns here
    OpponentSearch m_search;
    engine::RoutineRef m_effects;
};
