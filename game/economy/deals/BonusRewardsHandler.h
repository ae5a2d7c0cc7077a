#pragma once
// A roulette of possible rewards, which stops at its first box: the granted one.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <vector>

namespace engine {
class CircularList;
}

struct RewardItem;

class BonusRewardsHandler : public engine::Component {
public:
    engine::Ref<engine::CircularList> m_list;
    FIELDS(m_list)

    engine::Event<> animationStop;
    void InitReward(const RewardItem& granted); // begins to spin
    void StopAnim();

    void OnFrame() override;

private:
    int m_steps = 0; // boxes that the list has moved
    double m_next = 0, m_pause = 0;
    enum class State { Resting, Spinning, Stopping } m_state = State::Resting;
};
