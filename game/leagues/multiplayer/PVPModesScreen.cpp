/*
 * Fills a list with a card for each enabled race type when the screen opens and destroys the cards
 * when it closes. Ranked and unranked screens share this code and differ in the card template and
 * in how the ranked one treats the history. All cards use the same unlock popup, which the back
 * key closes before it leaves the screen. The season's name is refreshed by a timer that runs only
 * while the screen is enabled.
 */
#include "PVPModesScreen.h"

#include "PVPModesItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Layouts.h"
#include "game/audio/SoundController.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/lobby/RaceManager.h"
#include "game/lobby/RaceModeUnlockPopup.h"
#include "game/lobby/RaceNews.h"
#include "game/shell/scenes/LoadingScene.h"
#include "game/shell/screens/MenuBGController.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(UiPVPRankedModesScreen)
REGISTER_COMPONENT(UiPVPUnRankedModesScreen)

void PVPModesScreen::OnEnable() {
    ShowSeason();
    // First after a second, then every second, until OnDisable cancels it.
    Invoke(&PVPModesScreen::ShowSeason, 1, 1);
    for (const auto& race : RaceManager::Instance().m_currentRaceList) {
        if (!race->m_isModeEnable) continue;
        PVPModesItem& item = *GetWorld().Instantiate(FindTemplate(m_card), m_cardParent)->Get<PVPModesItem>();
        item.GetObject().m_name = race->m_id;
        item.Init(race);
        // Init does not set the popup, so a locked card could not show its hint without this call.
        item.SetModeUnlockPopupGo(*m_RaceModeUnlockPopup);
    }
    // The new cards are laid out before the list is moved to its start, so that the position
    // applies to the finished content.
    ForceLayout(m_list->GetObject());
    m_list->SetPosition({0, 0}); // the first cards are those that a new player can ride
    LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::None);
    SoundController::pInstance()->PlayMenuMusic();
    // The flag is true on the ranked screen and false on the unranked one.
    RaceNews::TellNext(RaceManager::Instance().m_currentRaceList, m_screenName == eScreens::PVPRankedModesScreen);
}

// The next season may begin while the screen is shown.
void PVPModesScreen::ShowSeason() { m_seasonName->SetTerm(SeasonManager::Instance().GetName()); }

void PVPModesScreen::OnDisable() {
    CancelInvoke(&PVPModesScreen::ShowSeason);
    m_RaceModeUnlockPopup->Close();
    // OnEnable only adds cards, so without this they would double at the next visit.
    GetWorld().DestroyChildren(*m_cardParent);
    MenuBGController::OnSetDefaultBG.Raise();
}

bool PVPModesScreen::OnBackKey() {
    // With no popup open the key goes on to the controller, whose answer is returned.
    if (!m_RaceModeUnlockPopup->GetObject().IsActive()) return ScreenController::Instance->OnBackKey();
    m_RaceModeUnlockPopup->Close();
    return true;
}

// The unlock popup of the unranked races may have led here: the back key must not return there.
void UiPVPRankedModesScreen::OnEnable() {
    PVPModesScreen::OnEnable();
    if (previousScreen == eScreens::PVPUnRankedModesScreen) ScreenController::Instance->ForceClearHistory(*this);
}
