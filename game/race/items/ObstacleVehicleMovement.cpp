/*
 * Runs one pooled vehicle from Initialize, when the manager sends it out, to ResetOnDisable, when
 * it returns. Each update ends a brake that a hit began, moves on along the checkpoints, checks
 * whether the player has left it behind, and stops it at its destination or before a blocked lane.
 * Contacts with bikes change the same brake and stop state, which then decides the steering and
 * drive inputs. A stop is final until the vehicle has been through the pool.
 */
#include "ObstacleVehicleMovement.h"

#include "ObstacleNonBreakableDynamic.h"
#include "ObstacleNonBreakableStatic.h"
#include "ObstacleVehicleManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Wheel.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/RaceLayers.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;
using Behave = DYNAMIC_OBSTACLE_COLLISION_BEHAVE;

namespace {
constexpr float BrakeTorque = 50000;
constexpr int SeesAhead = 2; // checkpoints, for what stands in its lane
} // namespace

void ObstacleVehicleMovement::Initialize(ObstacleVehicleManager& manager, AllVehicleManager& race, CheckPoint& start,
                                         const SpawnPointContainer& container) {
    m_manager = &manager;
    m_lane = container.m_spawnLaneOffsetFromCenter;
    m_isOpposite = container.m_isOppositDirection;
    m_collisionBehave = container.m_collisionBehaviourType;
    // These two mark a resting and an arrived vehicle, so a container that asks for them gets
    // plain driving.
    if (m_collisionBehave == Behave::NONE || m_collisionBehave == Behave::REACHED_DISTINATION_POINT)
        m_collisionBehave = Behave::DRIVE_STRIGHT;
    m_destinationCheckPoint = nullptr;
    m_playerLastCP = race.m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint;
    SetOff(race, start);
}

void ObstacleVehicleMovement::ResetOnDisable() {
    Rest();
    Brake(false);
    // The pool's place, as its parent object lies there.
    GetObject().m_local.position = Vec3(0);
    m_collisionBehave = Behave::NONE;
    m_brakeCooldownTime = 0;
    // The vehicle is used again, and a stop left over would keep its next run from driving.
    m_isStopMovemnt = m_isDistinationPointReached = false;
}

void ObstacleVehicleMovement::UpdateVehicleMovement() {
    const float time = m_race->m_stepTime;
    UpdateCollisionCooldown(time);
    // A hit sets 1.2 seconds by default; the update that takes the rest to 0 or below releases the
    // brake. A vehicle that has stopped for good meanwhile keeps it on.
    if (m_brakeCooldownTime > 0 && (m_brakeCooldownTime -= time) <= 0 && !m_isStopMovemnt) Brake(false);
    CheckPoint* playerCP = m_race->m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint;
    const bool hasPlayerMoved = playerCP != m_playerLastCP, hasMoved = HasLeftCheckPoint();
    m_playerLastCP = playerCP;
    if (hasMoved) MoveOn();
    // The distance in checkpoints can change only when one of the two has moved. Nothing may
    // follow the return to the pool, since the vehicle has been reset by then.
    if ((hasPlayerMoved || hasMoved) && IsLeftBehind(m_resetCPOffsetFromPlayer))
        return m_manager->ReachedDistinationPoint(*this);
    if (hasMoved) {
        if (!m_isStopMovemnt && HasReachedDestination()) {
            m_collisionBehave = Behave::REACHED_DISTINATION_POINT;
            Stop();
        }
        if (HasLeftCheckPoint()) ResetVehicleToCurrentCP();
    }
    UpdateDrivePointFromCenter();
    if (m_isStopMovemnt) {
        const bool isDiverted = m_collisionBehave == Behave::DIVERT_TO_SIDEWALL_AND_STAY;
        // A diverted vehicle steers by 1 if the bike was on its left and by -1 if on its right.
        // Any other stop steers straight. Set after the aim is updated, so that these inputs are
        // the ones Drive finds.
        m_horizontalInputValue = !isDiverted ? 0.0f : m_collisionSide == SIDE::eLEFT_SIDE ? 1.0f : -1.0f;
        m_verticleInputValue = 0;
    }
    Drive(time, m_isStopMovemnt);
    WarnPlayer();
}

// Compares the sideways gap between obstacle and lane with half of both widths. With lane 3, an
// obstacle at a plane distance of -4 is 1 metre aside; if it is 2 wide and the vehicle 1.8, the
// limit is 1.9 and the lane is blocked.
bool ObstacleVehicleMovement::IsLaneBlocked() const {
    const float width = GetObject().Get<BoxCollider>()->m_size.x; // without the room that riders leave it
    const CheckPoint& ahead = Ahead(SeesAhead);
    return std::ranges::any_of(ahead.m_staticObstaclesOnCheckPoint, [&](const auto& obstacle) {
        const float aside = ahead.m_verticlePlane.Distance(obstacle->GetObject().GetWorldPose().position) + m_lane;
        return std::abs(aside) < (obstacle->m_actualDiameter + width) / 2;
    });
}

// Reaching the destination is remembered, while the lane is looked at afresh in each call.
bool ObstacleVehicleMovement::HasReachedDestination() {
    if (m_destinationCheckPoint && m_destinationCheckPoint == m_currentCheckPoint) m_isDistinationPointReached = true;
    return m_isDistinationPointReached || IsLaneBlocked();
}

void ObstacleVehicleMovement::Brake(bool isOn) {
    for (const auto& wheel : m_driveWheels) wheel->m_brakeTorque = isOn ? BrakeTorque : 0;
    m_brakeLights->SetActive(isOn);
}

void ObstacleVehicleMovement::Stop() {
    m_isStopMovemnt = true;
    Brake(true);
}

void ObstacleVehicleMovement::OnContactBegin(const Contact& contact) {
    ObstacleVehicle::OnContactBegin(contact);
    if (contact.layer != RaceLayers::Get().Vehicle) return;
    // Every new contact starts the full brake time again.
    if (m_collisionBehave == Behave::BRAKE_AND_DRIVE) {
        m_brakeCooldownTime = m_brakeDuration;
        Brake(true);
    }
    // Only the first bike decides the side: once stopped, later hits leave it as it is.
    if (m_collisionBehave != Behave::DIVERT_TO_SIDEWALL_AND_STAY || m_isStopMovemnt) return;
    const Pose pose = GetObject().GetWorldPose();
    const Vec3 bike = contact.collider->GetObject().GetWorldPose().position;
    // The sign of the bike's offset along the vehicle's right axis tells the side; exactly 0
    // counts as left.
    m_collisionSide = glm::dot(pose.Right(), bike - pose.position) > 0 ? SIDE::eRIGHT_SIDE : SIDE::eLEFT_SIDE;
    Stop();
}
