#pragma once
// The standings of a ranked or unranked race, live while others still ride. Once all are done, or the player does not
// want to wait, the result goes to the server.
#include "game/leagues/multiplayer/OpponentSearch.h"
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
} // namespace engine

class AllVehicleManager;
class RaceResultHeader;
class RaceResultRow;

class UiRaceResultsScreen : public UIScreen {
public:
    engine::Ref<RaceResultHeader> m_header;
    std::vector<engine::Ref<engine::Label>> m_columns; // titles of the rows' columns
    engine::Ref<engine::Object> m_list, m_stillRacing, m_keptNotice, m_again;
    MORE_FIELDS(UIScreen, m_header, m_columns, m_list, m_stillRacing, m_keptNotice, m_again)
    MORE_HANDLERS(UIScreen, ContinueButtonPressed, RaceAgainPressed)

    void ContinueButtonPressed();
    void RaceAgainPressed();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    engine::Routine AddRows();
    void ShowStandings();
    void InvokeRaceEndAPI();
    void Settle();
    void Leave(); // at once, or as soon as the result is settled
    void GoOn();

    engine::Ref<AllVehicleManager> allVehicleManager;
    std::vector<engine::Ref<RaceResultRow>> m_rows;
    OpponentSearch m_search; // for another race
    bool m_isContinuePressed = false, m_isRaceAgainPressed = false;
    bool m_isRaceEndAPIInvoked = false;
    bool m_isRaceEndAPISuccess = false; // the results are settled, with a reply or without
    bool m_isLevelUp = false;           // still to be shown
};
