#include "UINewTrackUnlock.h"

#include "engine/core/TemplateFile.h"
#include "game/lobby/RaceManager.h"
#include "game/lobby/TrackCard.h"
#include "game/shell/screens/ScreenController.h"
#include "game/tutorial/FTUEManager.h"

REGISTER_COMPONENT(UINewTrackUnlock)

void UINewTrackUnlock::OnEnable() {
    const auto& races = RaceManager::Instance().m_raceSystem.m_rankedRace;
    if (const auto* track = std::any_cast<TrackData>(&m_customData_1)) m_raceTrackImg->Set(*track);
    else if (!races.empty() && !races.front()->m_tracks.empty()) m_raceTrackImg->Set(races.front()->m_tracks.front());
}

void UINewTrackUnlock::OnContinueClicked() {
    ButtonClicked("Continue");
    if (FTUEManager::IsTutorialOn())
        return FTUEManager::Instance->SetCurrentSavePoint(FTUEManager::eSavePoints::FTUE_LEAGUE_TRAIL_LAST_MATCH);
    ScreenController::Instance->ShowScreen(ScreenController::Instance->m_previousScreen);
}
