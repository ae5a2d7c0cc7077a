#include "UINewRacemodeUnlock.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/lobby/RaceManager.h"
#include "game/lobby/RaceModePicture.h"
#include "game/lobby/RaceModeSign.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"
#include "game/shell/screens/ScreenController.h"

REGISTER_COMPONENT(UINewRacemodeUnlock)

void UINewRacemodeUnlock::OnEnable() {
    const eScreens from = ScreenController::Instance->m_previousScreen;
    const bool isRanked = from == eScreens::PVPRankedModesScreen;
    if (!isRanked && from != eScreens::PVPUnRankedModesScreen) return;
    const GameManager& game = *GameManager::instance;
    const int index = isRanked ? game.currentIndexTobeUnlockRanked : game.currentIndexTobeUnlockUnranked;
    const auto& races = RaceManager::Instance().m_currentRaceList;
    if (index < 0 || index >= std::ssize(races)) return;
    const RaceTypeData& race = *races[static_cast<std::size_t>(index)];
    const RACE_MODE mode = Utilities::GetRaceMode(race.m_race_mode);
    m_raceModeImg->m_picture = PictureOf(mode);
    m_raceModeSmallImg->Show(mode);
    m_raceModeNameText->SetTerm(race.m_name);
    m_raceModeRule->SetTerm(race.m_description);
}

void UINewRacemodeUnlock::OnContinueClicked() {
    ButtonClicked("Continue");
    ScreenController::Instance->ShowScreen(ScreenController::Instance->m_previousScreen);
}
