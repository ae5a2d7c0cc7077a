#pragma once
// Shows the reward of one player level; buttons turn to the others.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class RewardRow;

class LevelRewardHandler : public engine::Component {
public:
    engine::Ref<engine::Label> m_level;
    engine::Ref<RewardRow> m_rewards;
    FIELDS(m_level, m_rewards)
    HANDLERS(OnClickPrevious, OnClickNext)

    void SetReward(std::size_t index); // in the order of the levels
    void OnClickPrevious();
    void OnClickNext();

    void OnEnable() override;

private:
    void Turn(const char* button, std::ptrdiff_t step);
    std::size_t m_currentIndex = 0;
};
