#pragma once
// A roulette of what there might have been, which comes to rest on what there is: its first box.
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
    int m_steps = 0; // that the list was sent on
    double m_next = 0, m_pause = 0;
    enum class State { Resting, Spinning, Stopping } m_state = State::Resting;
};
