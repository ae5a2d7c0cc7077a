#pragma once
// The player's superstar and the opponents of the selected campaign race, and the start of that race. Any value in
// m_customData_1 means that nobody is chosen yet.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Button;
class Label;
class Layout;
class Rect;
} // namespace engine

class MatchMakingScreenItem;

class UiCampaignVsScreen : public UIScreen {
public:
    engine::Ref<engine::Label> selectedGameModeTitle, selectedTrackName, m_requiredCampaignEnergy, m_recommendedPower;
    engine::Ref<MatchMakingScreenItem> selectedPlayerData;
    engine::Ref<engine::Object> m_workshop;        // buttons to train the superstar and repair the bike
    engine::Ref<engine::Object> m_upgrade;         // the first of them; hidden when nothing is left to train
    engine::Ref<engine::Layout> m_OpponentsHolder; // its first child is the first opponent's card
    engine::Ref<engine::Button> m_raceButton;
    engine::Ref<engine::Rect> m_arrowTrans; // needle of the power meter
    engine::Ref<engine::Label> m_verdict;   // what it says, in words
    float m_singleOpponentProfileScale = 1.73f;
    MORE_FIELDS(UIScreen, selectedGameModeTitle, selectedTrackName, m_requiredCampaignEnergy, m_recommendedPower,
                selectedPlayerData, m_workshop, m_upgrade, m_OpponentsHolder, m_raceButton, m_arrowTrans, m_verdict,
                m_singleOpponentProfileScale)
    MORE_HANDLERS(UIScreen, OnClick_Race)

    void OnClick_Race();

    void OnEnable() override;
    void OnDisable() override { m_startRaceProcess = false; }

private:
    void ShowPlayer();
    void ShowOpponents();
    void SetPowerMeter();
    void RaceStartAPIInvoke();
    void StartRace();
    void SetStarting(bool isOn);

    int m_recommendedPowerValue = 0; // of the strongest opponent
    bool m_startRaceProcess = false; // a request is under way
    bool m_blankInit = false;
};
