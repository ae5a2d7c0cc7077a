#pragma once
// A new player level with what it brings. Showing it claims the reward, and those of all levels before that are still
// open.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <optional>

namespace engine {
class Label;
}

class RewardRow;
struct OtherApiUpdates;

class LevelUpPanel : public engine::Component {
public:
    engine::Ref<engine::Label> m_levelText;
    engine::Ref<RewardRow> m_rewards;
    FIELDS(m_levelText, m_rewards)

    // Remembers what a reply's first level-up has reached. False without one.
    static bool Keep(const std::optional<OtherApiUpdates>& updates);
    static int GetReachedLevel();
    static bool IsOpen(); // a level was reached whose reward is still to be claimed
    void OnEnable() override;

private:
    void ClaimLevelUpReward(int level);
};
