#include "RacePlate.h"

#include "GamePlayDataManager.h"
#include "RaceModeSign.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/shell/GameManager.h"

REGISTER_COMPONENT(RacePlate)

void RacePlate::OnEnable() {
    const GamePlayDataManager& race = GamePlayDataManager::Instance();
    gameModeIcon->Show(race.m_selectedRaceMode);
    if (race.m_selectedRaceMode == RACE_MODE::eFTUE) {
        selectedGameModeTitle->SetTerm("KEY_FTUE_MODE_NAME");
        selectedTrackTitle->SetTerm("KEY_FTUE_TRACK_NAME");
        return;
    }
    if (race.m_currentRaceType) selectedGameModeTitle->SetTerm(race.m_currentRaceType->m_name);
    else selectedGameModeTitle->SetText(GameManager::GetSelectedGameModeTitle(race.m_selectedRaceMode));
    selectedTrackTitle->SetTerm(race.m_currentTrackData ? race.m_currentTrackData->track_loc_name : "");
}
