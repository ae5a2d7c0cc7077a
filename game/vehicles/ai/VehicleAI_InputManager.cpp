/*
 * Turns a point on the road ahead into throttle and steering once per fixed step.
 * AIInputFixedUpdate gets the point from GetDrivePoint, which asks the obstacle check, then the
 * pick-up check, then the path that ChoosePath selects. The angle to that point sets the throttle,
 * and Steer makes the turn from it. AIInitialise has to run before the first step, since it
 * creates the two checks.
 */
#include "VehicleAI_InputManager.h"

#include "TurnToward.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
constexpr int AimAhead = 2; // checkpoints
constexpr float PlayerTurnMultiplier = 10;
constexpr float LaneSpread = 2; // metres by which lanes differ from the start on
constexpr float CollisionPathSeconds = 2, CollisionOffset = -5, MostCollisionDistance = 20;
constexpr float CollisionBrakeSeconds = 0.5f, BrakingThrottle = 0.2f;
constexpr float MostSteering = 0.95f, LeastThrottle = 0.1f;
} // namespace

void VehicleAI_InputManager::AIInitialise() {
    m_aiObstacleCheck.emplace(*m_vehicle);
    m_aiPickUpCheck.emplace(*m_vehicle);
    // Removes the default margin, so a lane may lie as far out as the road's half width.
    m_roadOffsetValue = 0;
    if (!m_vehicle->m_isAI) m_turnMultiplier = PlayerTurnMultiplier;
}

void VehicleAI_InputManager::UpdateLaneOffestOnCountDown() {
    // Draws around the present lane, so repeated calls add up. A lane of 8 ends between 6 and 10.
    m_roadOffsetToFollow = Random::Range(m_roadOffsetToFollow - LaneSpread, m_roadOffsetToFollow + LaneSpread);
}

void VehicleAI_InputManager::OnVehicleCollided() {
    // Further contacts don't lengthen a braking spell that is already running.
    if (m_brekePressCountdown <= 0) m_brekePressCountdown = CollisionBrakeSeconds;
}

void VehicleAI_InputManager::AIInputFixedUpdate() {
    // The outputs keep their last values during the countdown.
    if (m_allVehicleManager->m_gamePlayState == GAMEPLAYSTATE::eCOUNTDOWN) return;
    const Pose pose = m_vehicle->GetPose();
    const Vec3 way = Normalise(GetDrivePoint() - pose.position);
    // The cosine of the angle to the aim: 1 straight ahead, 0.5 at 60 degrees. The floor of 0.1
    // keeps the bike rolling so that it can turn even when the aim is behind it.
    float throttle = std::max(glm::dot(pose.Forward(), way), LeastThrottle);
    if (m_brekePressCountdown > 0) {
        m_brekePressCountdown -= m_allVehicleManager->m_stepTime;
        throttle *= BrakingThrottle;
    }
    Steer(glm::dot(pose.Right(), way));
    // After the game is over the throttle fades by a tenth each step, from 1 to 0.9 to 0.81, while
    // steering goes on.
    m_finalVerticleValue = m_allVehicleManager->IS_GAME_OVER ? Lerp(m_finalVerticleValue, 0, 0.1f) : throttle;
}

PATH_FOLLOW_TYPE VehicleAI_InputManager::ChoosePath() {
    const float time = m_allVehicleManager->m_stepTime;
    // The timer is refilled as long as the effect lasts, so the collision path is kept for about
    // two seconds after it ends.
    if (m_vehicle->VEHICLE_UPDATER->m_isVehToVehCollisionEffectActive) m_collisionTimer = CollisionPathSeconds - time;
    else if (m_collisionTimer > 0) m_collisionTimer -= time;
    else return m_pathFollow;
    return PATH_FOLLOW_TYPE::eCollisionTimePath;
}

// Obstacles first, then pick-ups, then the path; the last two also give way to obstacles.
Vec3 VehicleAI_InputManager::GetDrivePoint() {
    // Called before the checks that may return early, because it also runs the collision timer
    // down.
    const PATH_FOLLOW_TYPE path = ChoosePath();
    if (const auto point = m_aiObstacleCheck->CheckForItem()) return *point;
    if (const auto point = m_aiPickUpCheck->CheckForItem())
        return m_aiObstacleCheck->CheckObstacleWithGeneratedDP(m_aiPickUpCheck->GetDrivePointCP(), *point);
    const CheckPoint& aim = m_vehicle->VEHICLE_UPDATER->m_currentCheckPoint->Next(AimAhead);
    return m_aiObstacleCheck->CheckObstacleWithGeneratedDP(aim, GetPathPoint(path));
}

// Offsets are to the left of travel: a checkpoint's Right() points there.
Vec3 VehicleAI_InputManager::GetPathPoint(PATH_FOLLOW_TYPE path) {
    const VehicleUpdater& hub = *m_vehicle->VEHICLE_UPDATER;
    CheckPoint& here = *hub.m_currentCheckPoint;
    const CheckPoint& aim = here.Next(AimAhead);
    const Vec3 position = m_vehicle->GetPosition();
    const auto limited = [](float offset, float most) { return std::clamp(offset, -most, most); };
    switch (path) {
    case PATH_FOLLOW_TYPE::eFollowOffset: {
        // The shortened lane is stored: one of 8 on a road with an edge at 6 stays at 6 even where
        // the road widens again. The sign is set anew from the bike's side, positive for left.
        const float edge = m_allVehicleManager->m_roadWidthFromCenter - m_roadOffsetValue;
        const float offset = std::min(std::abs(m_roadOffsetToFollow), edge);
        m_roadOffsetToFollow = hub.m_sideFromRoadCenter == SIDE::eLEFT_SIDE ? offset : -offset;
        return aim.m_cpTranform.position + aim.m_cpTranform.Right() * m_roadOffsetToFollow;
    }
    case PATH_FOLLOW_TYPE::eCollisionTimePath: {
        // The distance is multiplied by -5, so 3 metres with both signs at 1 aims 15 metres to the
        // right of the drive point. A side sign of 0 aims at the drive point itself.
        const float distance = std::min(std::abs(here.m_verticlePlane.Distance(position)), MostCollisionDistance);
        const float side = here.m_drivePointVerticlePlane.Distance(position) > 0 ? 1.0f : -1.0f;
        return aim.m_drivePoint.position +
               aim.m_drivePoint.Right() * (distance * side * m_collisionSideSign * CollisionOffset);
    }
    case PATH_FOLLOW_TYPE::eFTUE_Path: return GetTutorialPoint();
    default:
        // A bike 3 metres left of the line aims 3 metres left of the drive point; one 6 metres off
        // is drawn in to 4.
        return aim.m_drivePoint.position +
               aim.m_drivePoint.Right() * limited(here.m_drivePointVerticlePlane.Distance(position), m_distanceLimit);
    }
}

// In the tutorial, opponents close behind the player ride up to him.
Vec3 VehicleAI_InputManager::GetTutorialPoint() const {
    CheckPoint& here = *m_vehicle->VEHICLE_UPDATER->m_currentCheckPoint;
    const Vehicle& player = *m_allVehicleManager->m_playerVehicle;
    // Compares checkpoints by address. A player on the same checkpoint as the bike, or more than
    // three ahead, isn't followed.
    if (m_vehicle->m_isAI)
        for (const int steps : {1, 2, 3})
            if (&here.Next(steps) == player.VEHICLE_UPDATER->m_currentCheckPoint) return player.GetPosition();
    return here.Next(AimAhead).m_cpTranform.position;
}

void VehicleAI_InputManager::Steer(float dotRight) {
    const float steering = TurnToward(m_currentTurn, dotRight, m_maxLimit, m_minLimit, m_turnMultiplier);
    m_finalHorizonatlValue = std::clamp(KeepOffTarget(steering), -MostSteering, MostSteering);
}

// In melee range an AI bike doesn't steer into its target.
float VehicleAI_InputManager::KeepOffTarget(float steering) const {
    const VehicleUpdater& hub = *m_vehicle->VEHICLE_UPDATER;
    if (!m_vehicle->m_isAI || !hub.m_targetedVehicleForLocking || !hub.m_isInMeleeAttackRange ||
        hub.m_isControllingTargetVehicle)
        return steering;
    // Only the part towards the target is cut: with the target on the right, 0.4 becomes 0 and
    // -0.4 stays.
    return hub.m_targetOnSide == SIDE::eRIGHT_SIDE ? std::min(steering, 0.0f) : std::max(steering, 0.0f);
}
