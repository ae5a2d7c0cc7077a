/*
 * Pages through the level rewards, starting at the next one ahead of the player. The buttons go
 * through Turn, which wraps around at both ends and passes the new index to SetReward.
 */
#include "LevelRewardHandler.h"

#include "LevelProgress.h"
#include "LevelTrack.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/content/rewards/RewardRow.h"
#include "game/records/PlayerLevelProgression.h"

REGISTER_COMPONENT(LevelRewardHandler)

void LevelRewardHandler::OnEnable() { SetReward(FindNextLevelReward()); }

// An index out of range, as with an empty list, leaves the display and the current index
// untouched.
void LevelRewardHandler::SetReward(std::size_t index) {
    const auto& rewards = GetPlayerLevels().level_up_reward;
    if (index >= rewards.size()) return;
    m_currentIndex = index;
    m_level->SetText(std::to_string(rewards[index].user_level));
    const auto& reward = rewards[index].base_reward;
    m_rewards->Show(reward ? reward->reward_items : RewardItem());
}

// The count is added before the remainder is taken, which would otherwise be negative: from index
// 0 of 10, a step of -1 gives 9.
void LevelRewardHandler::Turn(const char* button, std::ptrdiff_t step) {
    AnalyticsHandlerHelper::Button_Clicked(button);
    const std::ptrdiff_t count = std::ssize(GetPlayerLevels().level_up_reward);
    if (count > 0)
        SetReward(static_cast<std::size_t>((static_cast<std::ptrdiff_t>(m_currentIndex) + step + count) % count));
}

void LevelRewardHandler::OnClickPrevious() { Turn("Previous", -1); }
void LevelRewardHandler::OnClickNext() { Turn("Next", 1); }
