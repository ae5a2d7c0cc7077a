#include "UiChallengesProgressScreen.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/leagues/season/TierIncrementPopup.h"
#include "game/race/GamePlayDataManager.h"
#include "game/shell/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiChallengesProgressScreen)

void UiChallengesProgressScreen::OnEnable() {
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this,
                                                                                &UiChallengesProgressScreen::ShowTier);
    ShowTier({});
}

void UiChallengesProgressScreen::ShowTier(const std::string&) {
    const BackendDataManager& data = *BackendDataManager::instance;
    if (!data.seasonStaticData || !data.usersSeasonProgression) return;
    const auto& tiers = data.seasonStaticData->data.milestones;
    const MilestoneDetails& now = data.usersSeasonProgression->data.milestone_details;
    if (tiers.empty()) return;
    const int tier = std::clamp(now.current_milestone, 1, static_cast<int>(tiers.size()));
    const int wanted = tiers[static_cast<std::size_t>(tier - 1)].flags;
    currentTier_Text->SetText(std::to_string(tier));
    tierProgression_Text->SetText(std::to_string(now.current_score) + "/" + std::to_string(wanted));
    currentTierProgressFiller->m_fill =
        wanted > 0 ? std::min(1.0f, static_cast<float>(now.current_score) / static_cast<float>(wanted)) : 1;
}

void UiChallengesProgressScreen::Continue() {
    if (TierIncrementPopup::ShowIfReached()) return; // the next press goes on
    const bool isRanked = GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eRANKED;
    SceneController::Instance->ShowScreen(eScenes::MainMenu,
                                          isRanked ? eScreens::PVPRankedModesScreen : eScreens::PVPUnRankedModesScreen);
}
