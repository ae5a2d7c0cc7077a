#pragma once
// What the race case that was opened last held; nothing before the first one.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class RewardRow;

class RaceChestRewardsUI : public engine::Component {
public:
    engine::Ref<engine::Object> m_panel; // shown while there is something
    engine::Ref<RewardRow> m_rewards;
    FIELDS(m_panel, m_rewards)
    void OnEnable() override;
};
