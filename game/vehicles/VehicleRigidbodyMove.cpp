#include "VehicleRigidbodyMove.h"

#include "Vehicle.h"
#include "VehicleUpdater.h"
#include "engine/physics/Body.h"
#include "game/race/CheckPoint.h"

#include <glm/geometric.hpp>

using namespace engine;

void VehicleRigidbodyMove::Init(VehicleUpdater& vehicleUpdater) {
    VehicleFunction::Init(vehicleUpdater);
    m_distanceMul = 0;
    MoveRigidbodyToCenter();
}

void VehicleRigidbodyMove::MoveRigidbodyToCenter() { m_vehicleUpdater->m_isMovingRigidbody = false; }

void VehicleRigidbodyMove::FixedUpdate() {
    if (!m_vehicleUpdater->m_isMovingRigidbody) return;
    constexpr float Step = 0.5f;
    const Plane& middle = m_vehicleUpdater->m_currentCheckPoint->m_verticlePlane;
    const Vec3 position = m_vehicleUpdater->m_vehicle->GetPosition();
    const float side = m_vehicleUpdater->m_sideFromRoadCenter == SIDE::eLEFT_SIDE ? -1.0f : 1.0f;
    Vec3 target = middle.ClosestPoint(position) + middle.normal * (side * m_distanceMul);
    target.y = position.y;
    if (glm::length(target - position) < 1) MoveRigidbodyToCenter();
    m_vehicleUpdater->m_vehicleRigidbody->MovePosition(position + Normalise(target - position) * Step);
}
