#include "TierIncrementPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/economy/RewardRow.h"

using namespace engine;

REGISTER_COMPONENT(TierIncrementPopup)

void TierIncrementPopup::OnEnable() {
    const BackendDataManager& data = *BackendDataManager::instance;
    const bool hasPass = data.playerProfileData.data.has_season_pass;
    getTheseAdditionalRewardsText->SetTerm(hasPass ? "MILESTONE_SCREEN_WITHGOLDPASS_TEXT"
                                                   : "TIERINCREASEDSCREEN_GET_BONUS");
    if (!data.seasonStaticData || !data.usersSeasonProgression) return;
    const int tier = data.usersSeasonProgression->data.milestone_details.current_milestone;
    tierFromText->SetText(std::to_string(tier - 1));
    tierToText->SetText(std::to_string(tier));
    const auto& tiers = data.seasonStaticData->data.milestones;
    const auto completed = static_cast<std::size_t>(tier - 2);
    if (completed >= tiers.size()) return;
    m_normalReward->Show(tiers[completed].base_reward.reward_items);
    m_seasonPassReward->Show(tiers[completed].season_pass_reward.reward_items);
    AnalyticsHandlerHelper::Seasonpass_Tier_Up();
}
