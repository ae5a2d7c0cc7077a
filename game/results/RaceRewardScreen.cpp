#include "RaceRewardScreen.h"

#include "RaceEndSender.h"
#include "engine/core/TemplateFile.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/economy/deals/OneTimeDealAdHandler.h"
#include "game/shell/GameManager.h"

REGISTER_COMPONENT(RaceRewardScreen)

void RaceRewardScreen::OnEnable() {
    const RewardItem* reward = GameManager::instance->FindRaceReward();
    m_rewards->ShowOneByOne(reward ? ListRewards(*reward) : std::vector<ShownReward>{});
    RaceEndSender::ReportReward();
}

void RaceRewardScreen::OnClickContinueBtn() {
    ButtonClicked("Continue");
    GameManager::instance->isFromGameOver = true;
    OneTimeDealAdHandler::LeaveResults();
}
