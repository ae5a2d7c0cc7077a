#pragma once
// Shows a gift from the inbox, and claims it from the server at Continue. Its custom data are the RewardItem and the
// message's id.
#include "game/records/RewardItem.h"
#include "game/shell/screens/UIScreen.h"

class RewardRow;

class InboxRewardEarnedScreen : public UIScreen {
public:
    engine::Ref<RewardRow> m_rewards;
    MORE_FIELDS(UIScreen, m_rewards)
    MORE_HANDLERS(UIScreen, OnClickContinueBtn)

    void OnClickContinueBtn();
    void OnEnable() override;

private:
    void OnClaimed(const std::string& id);

    RewardItem rewardItemToUpdate;
    std::string currentSelectedMessageId; // empty once it is claimed
};
