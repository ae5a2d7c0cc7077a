#include "ObstacleVehicleMovement.h"

#include "ObstacleNonBreakableDynamic.h"
#include "ObstacleNonBreakableStatic.h"
#include "ObstacleVehicleManager.h"
#include "engine/audio/SoundEmitter.h"
#include "engine/physics/Body.h"
#include "engine/physics/Wheel.h"
#include "game/looks/TrafficLook.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/CheckPointParent.h"
#include "game/race/RaceLayers.h"
#include "game/vehicles/StepPart.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
constexpr float BrakeTorque = 50000, IdleTorque = 0.0001f; // at 0 a body would fall asleep
constexpr float HornDistance = 70;
constexpr float CollisionSeconds = 0.1f;
constexpr float SlowestSpeed = 5, MostStuckSeconds = 3;
constexpr int SeesAhead = 2; // checkpoints, for what stands in its lane
} // namespace

CheckPoint& Along(CheckPoint& checkPoint, int steps) {
    return steps < 0 ? checkPoint.Previous(-steps) : checkPoint.Next(steps);
}

// ---- Out of the pool and back.

void ObstacleVehicleMovement::Initialize(ObstacleVehicleManager& manager, AllVehicleManager& race, CheckPoint& start,
                                         const SpawnPointContainer& container) {
    using Behave = DYNAMIC_OBSTACLE_COLLISION_BEHAVE;
    m_manager = &manager;
    m_race = &race;
    m_spawnPointInfo = &container;
    m_collisionBehave = container.m_collisionBehaviourType;
    if (m_collisionBehave == Behave::NONE || m_collisionBehave == Behave::REACHED_DISTINATION_POINT)
        m_collisionBehave = Behave::DRIVE_STRIGHT;
    m_currentCheckPoint = &start;
    m_destinationCheckPoint = nullptr;
    m_playerLastCP = race.m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint;
    List(&start);
    GetObject().SetActive(true);
    m_nightLights->SetActive(IsNight());
    ResetVehicleToCurrentCP();
    m_rigidBody->SetVelocity(GetObject().GetWorldPose().Forward() * m_maxSpeed); // it has been driving all along
}

void ObstacleVehicleMovement::ResetOnDisable() {
    List(nullptr);
    Brake(false);
    m_rigidBody->m_freeze = FreezeNone;
    m_rigidBody->m_isKinematic = true;
    GetObject().m_local.position = Vec3(0);
    GetObject().SetActive(false);
    m_collisionBehave = DYNAMIC_OBSTACLE_COLLISION_BEHAVE::NONE;
    m_spawnPointInfo = nullptr;
    m_currentTurn = TURN::eNONE;
    m_stuckTimer = m_collisionCooldownTime = m_brakeCooldownTime = 0;
    m_hasWarned = m_isStopMovemnt = m_isDistinationPointReached = false;
}

// Opponents look for it on the checkpoint that lists it.
void ObstacleVehicleMovement::List(CheckPoint* checkPoint) {
    if (m_previousCheckPoint) std::erase(m_previousCheckPoint->m_runTimeDynamicObsOnCheckPoint, m_obsDynamicVehicle);
    if (checkPoint) checkPoint->m_runTimeDynamicObsOnCheckPoint.push_back(m_obsDynamicVehicle);
    m_previousCheckPoint = checkPoint;
}

void ObstacleVehicleMovement::Pause(bool isPaused) {
    if (isPaused) m_pausedVelocity = m_rigidBody->GetVelocity();
    m_rigidBody->m_isKinematic = isPaused;
    if (!isPaused) m_rigidBody->SetVelocity(m_pausedVelocity);
}

// ---- Its way.

CheckPoint& ObstacleVehicleMovement::Ahead(int steps) const {
    return Along(*m_currentCheckPoint, m_spawnPointInfo->m_isOppositDirection ? -steps : steps);
}

Vec3 ObstacleVehicleMovement::LanePoint(const CheckPoint& checkPoint) const {
    const Pose& middle = checkPoint.m_cpTranform; // its right is the left of travel
    Vec3 point = middle.position - Normalise(middle.Right()) * m_spawnPointInfo->m_spawnLaneOffsetFromCenter;
    point.y -= checkPoint.m_horizontalPlane.Distance(point) / checkPoint.m_horizontalPlane.normal.y;
    return point;
}

void ObstacleVehicleMovement::ResetVehicleToCurrentCP() {
    // A checkpoint's place is where the race enters it: who comes the other way begins at the next one's.
    const bool isOpposite = m_spawnPointInfo->m_isOppositDirection;
    const CheckPoint& line = isOpposite ? m_currentCheckPoint->Next() : *m_currentCheckPoint;
    const Vec3 forward = line.GetForward() * (isOpposite ? -1.0f : 1.0f);
    m_rigidBody->m_isKinematic = false;
    m_rigidBody->Place(LanePoint(line) + forward * (2 * CheckPoint::InsideLine), LookRotation(forward));
    m_rigidBody->SetVelocity(Vec3(0));
    m_rigidBody->SetSpin(Vec3(0));
    m_velocityMagnitude = 0;
    m_currentTurn = TURN::eNONE;
}

bool ObstacleVehicleMovement::IsLeftBehind() const {
    const int count = static_cast<int>(m_race->m_checkPointParent->m_checkPointsList.size());
    const int behind = (m_playerLastCP->m_ingameListIndex - m_currentCheckPoint->m_ingameListIndex + count) % count;
    return behind >= m_resetCPOffsetFromPlayer && behind < count / 2;
}

bool ObstacleVehicleMovement::IsLaneBlocked() const {
    const float own = m_currentCheckPoint->m_verticlePlane.Distance(GetObject().GetWorldPose().position);
    const CheckPoint& ahead = Ahead(SeesAhead);
    return std::ranges::any_of(ahead.m_staticObstaclesOnCheckPoint, [&](const auto& obstacle) {
        const float aside = ahead.m_verticlePlane.Distance(obstacle->GetObject().GetWorldPose().position) - own;
        return std::abs(aside) < (obstacle->m_actualDiameter + m_obsDynamicVehicle->m_actualDiameter) / 2;
    });
}

bool ObstacleVehicleMovement::HasReachedDestination() {
    if (m_destinationCheckPoint && m_destinationCheckPoint == m_currentCheckPoint) m_isDistinationPointReached = true;
    return m_isDistinationPointReached || IsLaneBlocked();
}

void ObstacleVehicleMovement::MoveOn() {
    m_currentCheckPoint = &Ahead(1);
    if (m_currentCheckPoint != m_previousCheckPoint) List(m_currentCheckPoint);
}

void ObstacleVehicleMovement::UpdateVehicleMovement() {
    const float time = m_race->m_stepTime;
    if (m_collisionCooldownTime > 0 && (m_collisionCooldownTime -= time) <= 0) m_rigidBody->m_freeze = FreezeNone;
    if (m_brakeCooldownTime > 0 && (m_brakeCooldownTime -= time) <= 0 && !m_isStopMovemnt) Brake(false);
    CheckPoint* playerCP = m_race->m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint;
    const bool hasPlayerMoved = playerCP != m_playerLastCP;
    m_playerLastCP = playerCP;
    const Vec3 position = GetObject().GetWorldPose().position;
    const bool hasMoved = !m_currentCheckPoint->IsInside(position);
    if (hasMoved) MoveOn();
    if ((hasPlayerMoved || hasMoved) && IsLeftBehind()) return m_manager->ReachedDistinationPoint(*this);
    if (hasMoved) {
        if (!m_isStopMovemnt && HasReachedDestination()) {
            m_collisionBehave = DYNAMIC_OBSTACLE_COLLISION_BEHAVE::REACHED_DISTINATION_POINT;
            Stop();
        }
        if (!m_currentCheckPoint->IsInside(position)) ResetVehicleToCurrentCP();
    }
    UpdateDrivePointFromCenter();
    Drive();
    WarnPlayer();
}

// Its aim is between the next two checkpoints, always as far ahead as one is from the other: whoever looks farther
// cuts the bends of these roads.
void ObstacleVehicleMovement::UpdateDrivePointFromCenter() {
    const Pose pose = GetObject().GetWorldPose();
    const Vec3 next = LanePoint(Ahead(1)), after = LanePoint(Ahead(2));
    const float passed = 1 - glm::distance(pose.position, next) / glm::distance(next, after);
    const Vec3 way = Normalise(Lerp(next, after, std::clamp(passed, 0.0f, 1.0f)) - pose.position);
    m_verticleInputValue = std::max(glm::dot(pose.Forward(), way), 0.0f);
    const float sideways = glm::dot(pose.Right(), way);
    if (m_isStopMovemnt) {
        const bool isDiverted = m_collisionBehave == DYNAMIC_OBSTACLE_COLLISION_BEHAVE::DIVERT_TO_SIDEWALL_AND_STAY;
        m_horizontalInputValue = !isDiverted ? 0.0f : m_collisionSide == SIDE::eLEFT_SIDE ? 1.0f : -1.0f;
        m_verticleInputValue = 0;
        return;
    }
    m_horizontalInputValue = 0;
    if (m_currentTurn == TURN::eNONE) {
        if (std::abs(sideways) <= m_maxLimit) return;
        m_currentTurn = sideways > 0 ? TURN::eRIGHT : TURN::eLEFT;
        m_horizontalInputValue = std::copysign(1.0f, sideways);
    } else if (m_currentTurn == TURN::eRIGHT ? sideways > m_minLimit : sideways < -m_minLimit) {
        m_horizontalInputValue = sideways * m_turnInputMultiplier;
    } else {
        m_currentTurn = TURN::eNONE;
    }
}

void ObstacleVehicleMovement::Drive() {
    const float time = m_race->m_stepTime;
    for (const auto& wheel : m_turnWheels)
        wheel->m_steerAngle =
            Lerp(wheel->m_steerAngle, m_horizontalInputValue * m_steerAngle, PartOfStep(m_steerLerpSpeed, time));
    const float limit = m_maxSpeed * std::max(1 - std::abs(m_horizontalInputValue) / m_turnInputMultiplier, 0.0f);
    const Vec3 velocity = m_rigidBody->GetVelocity();
    m_velocityMagnitude = glm::length(velocity);
    if (m_velocityMagnitude > limit) m_rigidBody->SetVelocity(velocity * (limit / m_velocityMagnitude));
    const float push = limit > 0 ? m_verticleInputValue * m_forwardForce * (limit - m_velocityMagnitude) / limit : 0;
    for (const auto& wheel : m_driveWheels) wheel->m_motorTorque = std::max(push, IdleTorque);

    m_stuckTimer = !m_isStopMovemnt && m_velocityMagnitude < SlowestSpeed ? m_stuckTimer + time : 0;
    if (m_stuckTimer <= MostStuckSeconds) return;
    m_stuckTimer = 0;
    ResetVehicleToCurrentCP();
}

void ObstacleVehicleMovement::Brake(bool isOn) {
    for (const auto& wheel : m_driveWheels) wheel->m_brakeTorque = isOn ? BrakeTorque : 0;
    m_brakeLights->SetActive(isOn);
}

void ObstacleVehicleMovement::Stop() {
    m_isStopMovemnt = true;
    Brake(true);
}

// Sounds its horn at a player who comes straight at it.
void ObstacleVehicleMovement::WarnPlayer() {
    const Pose pose = GetObject().GetWorldPose();
    const Vec3 way = m_race->m_playerVehicle->GetPosition() - pose.position;
    const bool isInLane = std::abs(glm::dot(way, pose.Right())) < m_obsDynamicVehicle->m_actualDiameter / 2;
    if (m_hasWarned || !isInLane || glm::length(way) > HornDistance) return;
    m_hasWarned = true;
    m_horn->Play();
    Audio::Get().Attach(m_horn->GetInstance(), &GetObject(), true);
}

// ---- What it touches.

void ObstacleVehicleMovement::OnContactBegin(const Contact& contact) {
    if (!m_spawnPointInfo) return;
    if (contact.layer == RaceLayers::Get().ObstacleFlyDestroy) return OnTriggerEnter(contact);
    if (contact.layer != RaceLayers::Get().Vehicle) return;
    HoldStill();
    if (m_collisionBehave == DYNAMIC_OBSTACLE_COLLISION_BEHAVE::BRAKE_AND_DRIVE) {
        m_brakeCooldownTime = m_brakeDuration;
        Brake(true);
    }
    if (m_collisionBehave != DYNAMIC_OBSTACLE_COLLISION_BEHAVE::DIVERT_TO_SIDEWALL_AND_STAY || m_isStopMovemnt) return;
    const Pose pose = GetObject().GetWorldPose();
    const Vec3 bike = contact.collider->GetObject().GetWorldPose().position;
    m_collisionSide = glm::dot(pose.Right(), bike - pose.position) > 0 ? SIDE::eRIGHT_SIDE : SIDE::eLEFT_SIDE;
    Stop();
}

void ObstacleVehicleMovement::OnContactStay(const Contact& contact) {
    if (m_spawnPointInfo && contact.layer == RaceLayers::Get().Vehicle) HoldStill();
}

void ObstacleVehicleMovement::OnTriggerEnter(const Contact& contact) {
    if (!m_spawnPointInfo || contact.layer != RaceLayers::Get().ObstacleFlyDestroy || !contact.collider) return;
    if (auto* obstacle = contact.collider->GetObject().GetInParents<Obstacle>())
        obstacle->OnDynamicVehicleHit(m_rigidBody->GetVelocity());
}

// A bike doesn't turn a car round.
void ObstacleVehicleMovement::HoldStill() {
    m_collisionCooldownTime = CollisionSeconds;
    m_rigidBody->m_freeze = FreezeTurn | FreezeY;
}
