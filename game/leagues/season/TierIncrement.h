#pragma once
// Shows that the player has reached a tier of the season: the new number, its reward, and what the pass still offers.
// "Prefabs/TierIncrement" in the layouts of the popup and the screen.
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
