/*
 * Builds the row of level rewards, sizes the bar beneath the player's progress and scrolls to the
 * next reward. Show creates an entry for each reward that has none yet, in the order of the list,
 * so a child's index is also its reward's index. Scrolling relies on this too.
 */
#include "LevelTrack.h"

#include "LevelItem.h"
#include "LevelProgress.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Layouts.h"
#include "game/backend/BackendDataManager.h"
#include "game/records/PlayerLevelProgression.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(LevelTrack)

namespace {

constexpr float FirstStep = 26, Step = 265; // to the first level of the track, and between two

// Needs a track that is not empty. With rewards at levels 2, 5 and 10, level 7 lies 2/5 of the way
// from 5 to 10: 26 + (1 + 0.4) * 265 = 397. Past the last reward, the part is capped at 1 and the
// bar ends there.
float GetBarLength(const std::vector<LevelUpReward>& track, int level) {
    const auto reached = std::ranges::find_if(track, [level](const auto& each) { return each.user_level >= level; });
    const auto next = std::min<std::ptrdiff_t>(reached - track.begin(), std::ssize(track) - 1);
    const int start = next > 0 ? track[static_cast<std::size_t>(next) - 1].user_level : 0;
    // At least 1, or two rewards at the same level would divide by zero.
    const int way = std::max(track[static_cast<std::size_t>(next)].user_level - start, 1);
    const float part = std::min(static_cast<float>(level - start) / static_cast<float>(way), 1.0f);
    return next == 0 ? part * FirstStep : FirstStep + (static_cast<float>(next - 1) + part) * Step;
}

} // namespace

// Looks for a level strictly above the player's. An empty track gives 0, so callers must still
// check the index.
std::size_t FindNextLevelReward() {
    const auto& track = GetPlayerLevels().level_up_reward;
    const int level = BackendDataManager::GetScores().LEVEL;
    const auto next = std::ranges::find_if(track, [level](const auto& each) { return each.user_level > level; });
    return static_cast<std::size_t>(
        std::max<std::ptrdiff_t>(std::min<std::ptrdiff_t>(next - track.begin(), std::ssize(track) - 1), 0));
}

void LevelTrack::OnEnable() {
    Show();
    Invoke(&LevelTrack::ScrollToPlayer, 0.1); // once the layout is done
}

// Rewards never change during a run: later calls only update the marks.
void LevelTrack::Show() {
    const auto& track = GetPlayerLevels().level_up_reward;
    const int level = BackendDataManager::GetScores().LEVEL;
    // Counted before the loop, which adds children itself.
    const std::size_t known = m_levels->GetChildCount();
    for (std::size_t i = 0; i < track.size(); ++i) {
        // The reward of the player's present level is not marked yet, only those of lower levels.
        const bool isCollected = track[i].user_level < level;
        if (i < known) {
            m_levels->GetChild(i).Get<LevelItem>()->SetCollected(isCollected);
            continue;
        }
        const auto& reward = track[i].base_reward;
        GetWorld()
            .Instantiate(FindTemplate("Prefabs/LevelItem"), m_levels)
            ->Get<LevelItem>()
            ->setParms(track[i].user_level, isCollected, reward ? reward->reward_items : RewardItem());
    }
    progressFillBar->GetObject().SetActive(!track.empty());
    if (!track.empty()) progressFillBar->m_size.x = GetBarLength(track, level);
}

void LevelTrack::ScrollToPlayer() {
    const std::size_t next = FindNextLevelReward();
    if (next < m_levels->GetChildCount()) m_scroll->ScrollTo(*m_levels->GetChild(next).Get<Rect>());
}
