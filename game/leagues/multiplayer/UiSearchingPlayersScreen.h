#pragma once
// The last stop before the race: its racers arrive one by one, then the race is started on the server and entered.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class MatchMakingData;
class MatchMakingScreenItem;
struct StartRace;

class UiSearchingPlayersScreen : public UIScreen {
public:
    engine::Ref<engine::Button> m_cancelButton;
    engine::Ref<engine::Label> m_countdown, m_modeTitle, m_modeDescription, m_trackName;
    engine::Ref<MatchMakingScreenItem> selectedPlayerData; // the player's card
    engine::Ref<engine::Object> m_cardHolder;
    MORE_FIELDS(UIScreen, m_cancelButton, m_countdown, m_modeTitle, m_modeDescription, m_trackName, selectedPlayerData,
                m_cardHolder)
    MORE_HANDLERS(UIScreen, CancelButtonPressed)

    void RaceStartAPIInvoke(const MatchMakingData& match);
    void CancelButtonPressed();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    engine::Routine Init();
    engine::Routine GoToRace();
    void ShowRace();
    void OnRaceStartAPISuccess(const StartRace& reply);
    void OnRaceStartAPIFail(int code);
    void GiveUp();
    void Unlock();
    void GoBack();

    double m_secondsToGo = 0;             // of the countdown
    bool m_isStarting = false;            // the race start is on its way
    bool m_waitOnError = false;           // started, refused or given up
    bool m_isMatchmakingInitDone = false; // all cards were shown for two seconds
    int m_visit = 0;                      // replies to an earlier one are dropped
};
