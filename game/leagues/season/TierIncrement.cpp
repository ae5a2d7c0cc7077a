#include "TierIncrement.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/SoundController.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(TierIncrement)

int TierIncrement::CountReached() {
    const auto& progression = BackendDataManager::instance->usersSeasonProgression;
    return progression ? static_cast<int>(std::ranges::count_if(progression->data.milestone_details.milestones,
                                                                &FetchUsersSeasonProgressionMilestone::is_completed))
                       : 0;
}

void TierIncrement::OnEnable() {
    const BackendDataManager& data = *BackendDataManager::instance;
    if (!data.seasonStaticData || !data.usersSeasonProgression) return;
    const auto& tiers = data.seasonStaticData->data.milestones;
    const std::size_t reached = std::min(static_cast<std::size_t>(CountReached()), tiers.size());
    // After a tier comes the next one, if there is one.
    const std::size_t now = std::min(reached + 1, tiers.size());
    titleText->SetTerm(reached < tiers.size() ? "TIERINCREASEDSCREEN_TITLE" : "SEASON_ALL_REACHED");
    tierFromText->SetText(std::to_string(std::max<std::size_t>(now, 2) - 1));
    tierToText->SetText(std::to_string(now));
    ShowPass(tiers, reached);
    const RewardItem reward = reached > 0 ? tiers[reached - 1].base_reward.reward_items : RewardItem();
    StartRoutine(Play(reward));
    AnalyticsCommonData gain(reward);
    AnalyticsHandlerHelper::Seasonpass_Tier_Up(&gain);
}

void TierIncrement::OnDisable() {
    Tween::Cancel(*m_rays);
    Tween::Cancel(*m_star);
}

void TierIncrement::ShowPass(const std::vector<Milestone>& tiers, std::size_t next) {
    const bool hasPass = BackendDataManager::instance->playerProfileData.data.has_season_pass;
    std::vector<ShownReward> ahead;
    for (std::size_t i = next; i < tiers.size(); ++i)
        if (const auto best = FindBest(tiers[i].season_pass_reward.reward_items)) ahead.push_back(*best);
    m_pass->SetActive(!ahead.empty());
    m_seasonPassReward->Show(ahead);
    m_seasonPassRewardsWithButton->SetActive(!hasPass);
    getTheseAdditionalRewardsText->SetTerm(hasPass ? "MILESTONE_SCREEN_WITHGOLDPASS_TEXT"
                                                   : "TIERINCREASEDSCREEN_GET_BONUS");
}

Routine TierIncrement::Play(RewardItem reward) {
    constexpr double Look = 0.55, Strike = 0.22, Rest = 0.5, Turn = 24;
    constexpr int Sparks = 90;
    SoundController& sound = *SoundController::pInstance();
    m_normalReward->Show(RewardItem());
    tierFromText->GetObject().SetActive(true);
    tierToText->GetObject().SetActive(false);
    m_rays->Get<Rect>()->m_angle = 0;
    m_star->Get<Rect>()->m_scale = {1, 1};
    Tween::RotateZ(*m_rays, -360, Turn, {.repeats = -1});
    co_await Seconds(Look);
    Tween::Scale(*m_star, {0.7f, 0.7f}, Strike, {.ease = Ease::InQuad});
    co_await Seconds(Strike);
    tierFromText->GetObject().SetActive(false);
    tierToText->GetObject().SetActive(true);
    m_burst->Burst(Sparks);
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_uiAudioEvents.Upgrade);
    Tween::Scale(*m_star, {1, 1}, Strike, {.ease = Ease::OutBack});
    co_await Seconds(Rest);
    m_normalReward->ShowOneByOne(ListRewards(reward));
}

void TierIncrement::GetSeasonPass() {
    PopupManager::Instance->HideAll();
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SeasonPassPuchaseScreen);
}
