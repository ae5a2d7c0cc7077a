#include "RaceChestRewardsUI.h"

#include "RaceChestManager.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "game/content/rewards/RewardRow.h"

REGISTER_COMPONENT(RaceChestRewardsUI)

void RaceChestRewardsUI::OnEnable() {
    const auto& chests = RaceChestManager::Instance;
    const bool hasRewards = chests && chests->rewardsRecieved;
    m_panel->SetActive(hasRewards);
    if (hasRewards) m_rewards->Show(*chests->rewardsRecieved);
}
