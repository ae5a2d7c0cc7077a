#pragma once
// The moment in which the player reaches the next tier of the season: the number turns, its reward follows, and all
// that the pass still has. "Prefabs/TierIncrement" in a layout, of the popup and of the screen.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "game/records/RewardItem.h"

namespace engine {
class Effect;
class Label;
} // namespace engine

class RewardRow;
struct Milestone;

class TierIncrement : public engine::Component {
public:
    engine::Ref<engine::Label> titleText, tierFromText, tierToText, getTheseAdditionalRewardsText;
    engine::Ref<engine::Object> m_rays, m_star;
    engine::Ref<engine::Effect> m_burst;
    engine::Ref<RewardRow> m_normalReward, m_seasonPassReward;
    engine::Ref<engine::Object> m_pass;                        // hidden when there is nothing more to come
    engine::Ref<engine::Object> m_seasonPassRewardsWithButton; // the button
    FIELDS(titleText, tierFromText, tierToText, getTheseAdditionalRewardsText, m_rays, m_star, m_burst, m_normalReward,
           m_seasonPassReward, m_pass, m_seasonPassRewardsWithButton)
    HANDLERS(GetSeasonPass)

    static int CountReached(); // tiers of the season
    void GetSeasonPass();
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowPass(const std::vector<Milestone>& tiers, std::size_t next);
    engine::Routine Play(RewardItem reward);
};
