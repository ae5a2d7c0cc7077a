#include "BikeSway.h"

#include "engine/core/Maths.h"
#include "engine/core/World.h"
#include "game/race/AllVehicleManager.h"

#include <cmath>

using namespace engine;

void Wobble::Step(float seconds) {
    constexpr int Parts = 5;        // in one part, a long frame would make it swing ever wider
    constexpr float Turn = 6.2832f; // rounded: an exact one would change seeded races
    const float omega = Turn * hertz, part = seconds / static_cast<float>(Parts);
    for (int i = 0; i < Parts; ++i) {
        speed += (-omega * omega * value - 2 * damping * omega * speed) * part;
        value += speed * part;
    }
}

void BikeSway::Push(float sideways) {
    constexpr float Tips = 110; // degrees a second for each metre a second
    m_roll.speed += sideways * Tips;
}

void BikeSway::OnFrame() {
    constexpr float Rest = 0.01f;
    const AllVehicleManager* race = AllVehicleManager::SharedInstance();
    if (race && race->m_isPaused) return;
    if (std::abs(m_roll.value) + std::abs(m_roll.speed) < Rest) return;
    m_roll.Step(GetWorld().m_frameSeconds);
    GetObject().m_local.rotation = AngleAxis(-m_roll.value, {0, 0, 1});
}
