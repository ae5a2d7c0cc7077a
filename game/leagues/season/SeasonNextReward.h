#pragma once
// The reward that comes next, or that waits already, in sight on every tab of the season.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class RewardRow;

class SeasonNextReward : public engine::Component {
public:
    engine::Ref<engine::Label> m_caption;
    engine::Ref<RewardRow> m_rewards;
    FIELDS(m_caption, m_rewards)

    void OnEnable() override;

private:
    void Refresh();
    void RefreshWith(const std::string&) { Refresh(); }
};
