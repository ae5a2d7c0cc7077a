#pragma once
// A new player level with its reward. Showing it claims this reward and all earlier ones that are still unclaimed.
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

    // Stores the level that a reply reports as reached. False if it reports none.
    static bool Keep(const std::optional<OtherApiUpdates>& updates);
    static int GetReachedLevel();
    static bool IsOpen(); // a level was reached whose reward is still to be claimed
    // Tells what claimed superstars were exchanged for, once. False if the player had none of them.
    static bool TellExchange();
    void OnEnable() override;

private:
    void ClaimLevelUpReward(int level);
};
