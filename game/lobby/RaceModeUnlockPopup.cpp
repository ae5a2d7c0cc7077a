#include "RaceModeUnlockPopup.h"

#include "GamePlayDataManager.h"
#include "RaceManager.h"
#include "RaceModeSign.h"
#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "game/shell/GameManager.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(RaceModeUnlockPopup)

namespace {
constexpr float BesideTheCard = 150;
}

void RaceModeUnlockPopup::OnEnable() {
    m_GoButton->SetActive(GamePlayDataManager::Instance().m_selectedGameMode != GAME_MODE::eRANKED);
}

void RaceModeUnlockPopup::ShowBeside(const Rect& card, RACE_MODE mode, const std::string& required) {
    GetObject().SetActive(true);
    SetRaceModeLogo(mode);
    SetRequiredTrophies(required);
    const float right = CheckClikedSide() == "L" ? BesideTheCard : -BesideTheCard;
    m_MovableParent->SetWorldPosition(card.GetWorldBox().Centre() + Vec2{right, 0});
}

void RaceModeUnlockPopup::SetRaceModeLogo(RACE_MODE mode) {
    m_RaceModeLogo->Show(mode);
    m_RaceModeName->SetText(GameManager::GetSelectedGameModeTitle(mode));
}

void RaceModeUnlockPopup::SetRequiredTrophies(const std::string& text) { m_RequiredThrophies->SetText(text); }

std::string RaceModeUnlockPopup::CheckClikedSide() {
    const bool isRight = Input::Get().GetPointer().x > Canvas::Width() / 2;
    m_rightArrow->SetActive(isRight);
    m_leftArrow->SetActive(!isRight);
    return isRight ? "R" : "L";
}

void RaceModeUnlockPopup::OnClickGoButton() {
    RaceManager::Instance().GetCurrentAvailableRaces(ToName(eScreens::PVPRankedModesScreen));
    ScreenController::Instance->ShowScreen(eScreens::PVPRankedModesScreen);
    GamePlayDataManager::Instance().SetSelectedGameMode(GAME_MODE::eRANKED);
}

void RaceModeUnlockPopup::Close() { GetObject().SetActive(false); }
