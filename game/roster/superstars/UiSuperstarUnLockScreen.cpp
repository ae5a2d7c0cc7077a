/*
 * Holds back the panel about a new superstar until its show is over, then fills it and leads on to
 * the next screen. Introduce opens the screen and stores whom to present and what follows. The end
 * of the animation, a timer and Skip all lead to EnablePanel, and the first to arrive while the
 * screen is active wins.
 */
#include "UiSuperstarUnLockScreen.h"

#include "UIAbility.h"
#include "engine/core/TemplateFile.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/SuperstarPlate.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/roster/stage/CharacterUnlockSceneManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/ScreenController.h"
#include "game/shell/settings/QualityIdentifier.h"

using namespace engine;

REGISTER_COMPONENT(UiSuperstarUnLockScreen)

namespace {

constexpr double LongestShow = 9; // seconds until the panel appears, even if no animation ends

UiSuperstarUnLockScreen* FindScreen() {
    return dynamic_cast<UiSuperstarUnLockScreen*>(
        ScreenController::Instance->GetScreen(eScreens::SuperStarUnlockScreen));
}

} // namespace

void UiSuperstarUnLockScreen::Introduce(const std::string& superstar, eScreens next, bool isFollowed) {
    ScreenController::Instance->ShowScreen(eScreens::SuperStarUnlockScreen);
    UiSuperstarUnLockScreen* screen = FindScreen();
    if (!screen) return;
    // Stored after ShowScreen; OnEnable only hides the panel and arms the triggers, and
    // EnablePanel reads the id later.
    screen->m_superstar = superstar;
    screen->m_customData_1 = next;
    screen->m_customData_2 = isFollowed;
}

std::string UiSuperstarUnLockScreen::GetSuperstar() {
    const UiSuperstarUnLockScreen* screen = FindScreen();
    // Without an Introduce so far, the id is empty and the selected superstar takes its place.
    return screen && !screen->m_superstar.empty() ? screen->m_superstar : GameManager::instance->currentSelectedCharId;
}

void UiSuperstarUnLockScreen::OnEnable() {
    mainPanel->SetActive(false);
    CenterBikeHandler::instance()->AnimationEnds = IfAlive(this, [this] { EnablePanel(); });
    Invoke(&UiSuperstarUnLockScreen::EnablePanel, LongestShow);
}

void UiSuperstarUnLockScreen::OnDisable() {
    // Both triggers armed in OnEnable are withdrawn, so neither fires for a screen that has been
    // left.
    CancelInvoke(&UiSuperstarUnLockScreen::EnablePanel);
    CenterBikeHandler::instance()->AnimationEnds = nullptr;
    if (QualityControl::QualityIdentifier::QualityLevel <= 1)
        MenuBGController::OnUnloadScene.Raise(eScenes::LootBox_Final, "UiSuperstarUnLockScreen");
}

void UiSuperstarUnLockScreen::EnablePanel() {
    const auto star = CharacterManager::Instance().GetMySuperStar(GetSuperstar());
    // Later triggers end here, so the panel is filled once per visit.
    if (!GetObject().IsActive() || mainPanel->IsActive()) return;
    mainPanel->SetActive(true);
    if (!star) return;
    m_plate->Show(*star);
    ShowAbilities(*abilityInfo, star);
}

void UiSuperstarUnLockScreen::Skip() {
    if (const auto& stage = CharacterUnlockSceneManager::Instance) stage->Skip();
    EnablePanel();
}

void UiSuperstarUnLockScreen::onClickContinueButton() {
    const auto* next = std::any_cast<eScreens>(&m_customData_1);
    const auto* hasPopup = std::any_cast<bool>(&m_customData_2);
    // Missing data counts as true: the popup is left out only when false was stored.
    const bool isFollowed = !hasPopup || *hasPopup;
    ScreenController::Instance->ShowScreen(next ? *next : eScreens::HomeScreen, !m_rememberHistory);
    // Reset only after ShowScreen, because next points into m_customData_1. Clearing both keeps
    // these values from steering a later visit.
    m_customData_1.reset();
    m_customData_2.reset();
    if (isFollowed) PopupManager::Instance->ShowToClose(ePopupName::CharacterUnlockPopup, true);
}
