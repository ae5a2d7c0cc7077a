#include "GetSesonPass.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/economy/store/IAPManager.h"
#include "game/leagues/challenges/ChallengesFlag.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(GetSesonPass)

void GetSesonPass::OnEnable() {
    GameManager::OnScoresUpdated.Hear(this, &GetSesonPass::Refresh); // a late race may bring the level
    IAPManager::OnPurchaseGranted.Hear(this, &GetSesonPass::Refresh);
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &GetSesonPass::Refresh);
    Refresh();
}

void GetSesonPass::Refresh() {
    const auto& data = BackendDataManager::instance;
    const bool hasPass = data && data->playerProfileData.data.has_season_pass;
    const bool isOpen = ChallengesFlag::AreChallengesOpen();
    FindColour(isOpen ? "gold" : "faint", m_battlePassImage->m_colour);
    m_activeOrBuyText->SetText(
        isOpen ? LocalizationUtility::GetTermValue(hasPass ? "SEASON_PASS_ACTIVE" : "SEASON_PASS_BUY")
               : ChallengesFlag::GetRequiredLevel());
    FindColour(hasPass ? "green" : "goldLight", m_activeOrBuyText->m_colour);
    m_openSeasonPassPanel->SetEnabled(!hasPass); // not grey: it was paid for
}

void GetSesonPass::OpenSeasonPassScreen() {
    if (ChallengesFlag::AreChallengesOpen())
        SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SeasonPassPuchaseScreen);
    else ChallengesFlag::ShowRequiredLevel();
}
