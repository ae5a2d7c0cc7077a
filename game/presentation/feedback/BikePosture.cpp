#include "BikePosture.h"

#include "engine/core/Maths.h"
#include "engine/core/World.h"
#include "engine/physics/Body.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehiclePhysicsData.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
constexpr float MostBank = 34, HardBend = 26;     // degrees; m/s^2 to the side
constexpr float Beside = 5;                       // metres: opponents this near may strike, and aim at upright riders
constexpr float Quickness = 5, RiseQuickness = 6; // per second
constexpr float Lift = 150;                       // degrees a second
constexpr float RearWheel = -0.75f;               // metres ahead of the middle
constexpr float DropByAirTime = 2.4f, MostDrop = 2.2f, Travel = 0.11f; // metres a second, metres
constexpr float ShortHop = 0.15f;                                      // seconds
} // namespace

float BikePosture::GetLean() const { return m_vehicle->mMovement.leanAngle + m_bank; }

void BikePosture::OnFrame() {
    const float seconds = std::min(GetWorld().m_frameSeconds, 0.1f);
    if (!m_vehicle->VEHICLE_UPDATER || m_vehicle->VEHICLE_UPDATER->m_allVehicleManager.m_isPaused) return;
    Bank(seconds);
    Fly(seconds);
    Boost(seconds);
    // The front wheel can't go below the road, nor the springs beyond their travel.
    const Quat lift = AngleAxis(-std::max(m_wheelie.value, 0.0f), {1, 0, 0});
    const Vec3 wheel(0, 0, RearWheel), drop(0, std::clamp(m_springs.value, -Travel, 0.0f), 0);
    GetObject().m_local = {wheel - lift * wheel + drop, AngleAxis(-m_bank, {0, 0, 1}) * lift};
}

bool BikePosture::HasCompany() const {
    const Vec3 place = m_vehicle->GetPosition();
    return std::ranges::any_of(m_vehicle->VEHICLE_UPDATER->m_nearbyAllVehicles, [place](const auto& other) {
        return other && glm::distance(other->GetPosition(), place) < Beside;
    });
}

// Players tap to steer, but a bend goes on, and the lean with it.
void BikePosture::Bank(float seconds) {
    const VehicleUpdater& hub = *m_vehicle->VEHICLE_UPDATER;
    const bool isRiding = m_vehicle->m_vehicleCurrentState == VEHICLE_STATE::eRACE && !hub.m_isInAir && !HasCompany();
    const float pull = hub.m_vehicleRigidbody->GetSpin().y * hub.m_currentSpeed / VehiclePhysics::SpeedUnits;
    const float bend = isRiding ? MostBank * std::tanh(pull / HardBend) : 0, steering = m_vehicle->mMovement.leanAngle;
    const float missing = std::abs(steering) > std::abs(bend) ? 0 : bend - steering;
    m_bank = Lerp(m_bank, isRiding ? missing : 0, seconds * Quickness);
}

void BikePosture::Fly(float seconds) {
    if (m_vehicle->VEHICLE_UPDATER->m_isInAir) {
        m_airTime += seconds;
    } else if (const float time = std::exchange(m_airTime, 0); time > ShortHop) {
        m_springs.speed = -std::min(time * DropByAirTime, MostDrop);
    }
    m_rise = MoveToward(m_rise, m_airTime > ShortHop ? 1 : 0, seconds * RiseQuickness);
    m_springs.Step(seconds);
}

void BikePosture::Boost(float seconds) {
    const bool isBoosting = m_vehicle->VEHICLE_UPDATER->m_isBoostActive;
    if (isBoosting && !std::exchange(m_isBoosting, isBoosting)) m_wheelie.speed = Lift;
    m_isBoosting = isBoosting;
    m_wheelie.Step(seconds);
}
