#include "RaceRewardScreen.h"

#include "RaceEndSender.h"
#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/economy/RewardList.h"
#include "game/economy/RewardRow.h"
#include "game/economy/ads/OneTimeDealAdHandler.h"
#include "game/shell/GameManager.h"

REGISTER_COMPONENT(RaceRewardScreen)

void RaceRewardScreen::OnEnable() {
    const RewardItem* reward = FindOwnReward();
    m_rewards->ShowOneByOne(reward ? ListRewards(*reward) : std::vector<ShownReward>{});
    AnalyticsHandlerHelper::Race_End_Reward();
    AnalyticsHandlerHelper::Earn_Inventory_Item("Race End Reward");
}

void RaceRewardScreen::OnClickContinueBtn() {
    ButtonClicked("Continue");
    GameManager::instance->isFromGameOver = true;
    OneTimeDealAdHandler::LeaveResults();
}
