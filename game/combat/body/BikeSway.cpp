#include "BikeSway.h"

#include "engine/core/Maths.h"
#include "engine/core/World.h"

#include <cmath>

using namespace engine;

void Wobble::Step(float seconds) {
    const float omega = 6.2832f * hertz;
    speed += (-omega * omega * value - 2 * damping * omega * speed) * seconds;
    value += speed * seconds;
}

void BikeSway::Push(float sideways) {
    constexpr float Tips = 110; // degrees a second for each metre a second
    m_roll.speed += sideways * Tips;
}

void BikeSway::OnFrame() {
    constexpr float Rest = 0.01f;
    constexpr int Steps = 5; // a slow picture in one step would swing ever wider
    if (std::abs(m_roll.value) + std::abs(m_roll.speed) < Rest) return;
    for (int i = 0; i < Steps; ++i) m_roll.Step(GetWorld().m_frameSeconds / static_cast<float>(Steps));
    GetObject().m_local.rotation = AngleAxis(-m_roll.value, {0, 0, 1});
}
