#include "ReceivedRewardsScreen.h"

#include "TierIncrement.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/UIRewardObject.h"
#include "game/shell/screens/ScreenController.h"
#include "game/shell/widgets/ScrollSnapRect.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(ReceivedRewardsScreen)

void ReceivedRewardsScreen::OnEnable() {
    m_shown = 0;
    for (std::size_t i = 0; i < rewardsParent->GetChildCount(); ++i) rewardsParent->GetChild(i).SetActive(false);
    if (TierIncrement::CountReached() == 0) return OnContinueClick(); // nothing yet
    StartRoutine(ListTiers());
}

Routine ReceivedRewardsScreen::ListTiers() {
    const BackendDataManager& data = *BackendDataManager::instance;
    if (!data.seasonStaticData || !data.usersSeasonProgression) co_return;
    const auto season = data.seasonStaticData;
    const auto reached = static_cast<std::size_t>(TierIncrement::CountReached());
    for (std::size_t tier = 0; tier < std::min(reached, season->data.milestones.size()); ++tier) {
        co_await Seconds(1);
        ListTier(season->data.milestones[tier].season_pass_reward.reward_items);
    }
}

void ReceivedRewardsScreen::ListTier(const RewardItem& reward) {
    for (const ShownReward& each : ListRewards(reward)) {
        if (m_shown == rewardsParent->GetChildCount()) GetWorld().Copy(rewardsParent->GetChild(0), rewardsParent);
        Object& row = rewardsParent->GetChild(m_shown++);
        row.SetActive(true);
        row.Get<UIRewardObject>()->Show(each);
    }
    mScrollSnapRect->SetValue();
    mScrollSnapRect->LastElementInCenter();
}

// Opens the screen on which the rewards are claimed: so far the player owns none of them.
void ReceivedRewardsScreen::OnContinueClick() {
    StopAllRoutines();
    ScreenController::Instance->ShowScreen(eScreens::SeasonChallengesScreen);
}
