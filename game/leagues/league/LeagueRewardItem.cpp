#include "LeagueRewardItem.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/rewards/UIRewardObject.h"

REGISTER_COMPONENT(LeagueRewardItem)

void LeagueRewardItem::Show(const ShownReward& reward, int requiredEarning, bool isRewardCollected, bool isWaiting) {
    m_reward->Show(reward);
    requiredEarning_Text->SetText(std::to_string(requiredEarning));
    isRewardCollected_Icon->SetActive(isRewardCollected);
    m_badge->SetActive(isWaiting);
}
