/*
 * Drives a vehicle of the traffic along its lane from checkpoint to checkpoint, with the race or
 * against it. SetOff lists it on a checkpoint, places it and gives it speed; Rest undoes this and
 * clears m_race, which IsLeftBehind and WarnPlayer need. UpdateDrivePointFromCenter leaves its
 * inputs in members, and Drive turns them into steering, a speed limit and torque. Contact with
 * bikes freezes its turning for a moment.
 */
#include "ObstacleVehicle.h"

#include "ObstacleNonBreakableDynamic.h"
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
#include "game/vehicles/ai/TurnToward.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
constexpr float HornDistance = 70;
constexpr float CollisionSeconds = 0.1f;
constexpr float SlowestSpeed = 5, MostStuckSeconds = 3;
} // namespace

CheckPoint& Along(CheckPoint& checkPoint, int steps) {
    return steps < 0 ? checkPoint.Previous(-steps) : checkPoint.Next(steps);
}

// ---- Setting off and resting.

void ObstacleVehicle::SetOff(AllVehicleManager& race, CheckPoint& start) {
    m_race = &race;
    m_hasWarned = false;
    m_currentCheckPoint = &start;
    List(&start);
    GetObject().SetActive(true);
    m_nightLights->SetActive(IsNight());
    ResetVehicleToCurrentCP();
    // Must follow the reset, which sets the velocity to zero.
    m_rigidBody->SetVelocity(GetObject().GetWorldPose().Forward() * m_maxSpeed);
}

void ObstacleVehicle::Rest() {
    List(nullptr);
    m_race = nullptr;
    // Lifts what HoldStill may have frozen. The cooldown is zeroed below, so
    // UpdateCollisionCooldown would no longer do it.
    m_rigidBody->m_freeze = FreezeNone;
    m_rigidBody->m_isKinematic = true;
    GetObject().SetActive(false);
    m_stuckTimer = m_collisionCooldownTime = 0;
}

// Opponents look for it on the checkpoint that lists it.
void ObstacleVehicle::List(CheckPoint* checkPoint) {
    // Leaves the old list before joining the new one, so the vehicle is on one list at most. With
    // null it only leaves.
    if (m_previousCheckPoint) std::erase(m_previousCheckPoint->m_runTimeDynamicObsOnCheckPoint, m_obsDynamicVehicle);
    if (checkPoint) checkPoint->m_runTimeDynamicObsOnCheckPoint.push_back(m_obsDynamicVehicle);
    m_previousCheckPoint = checkPoint;
}

void ObstacleVehicle::Pause(bool isPaused) {
    // Saved before the body becomes kinematic and given back after it is dynamic again. Calls
    // should alternate, or a second pause replaces the saved velocity.
    if (isPaused) m_pausedVelocity = m_rigidBody->GetVelocity();
    m_rigidBody->m_isKinematic = isPaused;
    if (!isPaused) m_rigidBody->SetVelocity(m_pausedVelocity);
}

// ---- Steering.

CheckPoint& ObstacleVehicle::Ahead(int steps) const {
    return Along(*m_currentCheckPoint, m_isOpposite ? -steps : steps);
}

Vec3 ObstacleVehicle::LanePoint(const CheckPoint& checkPoint) const {
    const Pose& middle = checkPoint.m_cpTranform; // its right is the left of travel
    // The minus puts a positive m_lane on the right as seen in the race's direction, for oncoming
    // vehicles too. Normalise takes out the checkpoint's scale, so m_lane stays a distance in the
    // world.
    Vec3 point = middle.position - Normalise(middle.Right()) * m_lane;
    // Moves the point straight down or up onto the road's plane. The distance is measured along
    // the normal, so 0.9 with a normal.y of 0.9 is a height of 1. The plane must not be vertical,
    // or this divides by zero.
    point.y -= checkPoint.m_horizontalPlane.Distance(point) / checkPoint.m_horizontalPlane.normal.y;
    return point;
}

void ObstacleVehicle::ResetVehicleToCurrentCP() {
    // A checkpoint stands where the race enters its area: oncoming vehicles enter it at the next checkpoint.
    const CheckPoint& line = m_isOpposite ? m_currentCheckPoint->Next() : *m_currentCheckPoint;
    const Vec3 forward = line.GetForward() * (m_isOpposite ? -1.0f : 1.0f);
    // Rest leaves the body kinematic, so this also wakes a vehicle that sets off again.
    m_rigidBody->m_isKinematic = false;
    m_rigidBody->Place(LanePoint(line) + forward * (2 * CheckPoint::InsideLine), LookRotation(forward));
    m_rigidBody->SetVelocity(Vec3(0));
    m_rigidBody->SetSpin(Vec3(0));
    m_velocityMagnitude = 0;
    m_currentTurn = TURN::eNONE;
}

bool ObstacleVehicle::IsLeftBehind(int checkPoints) const {
    const int count = static_cast<int>(m_race->m_checkPointParent->m_checkPointsList.size());
    const CheckPoint& player = *m_race->m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint;
    // Counts round the ring in the race's direction: with 100 checkpoints, the player at 5 and the
    // vehicle at 95, it is (5 - 95 + 100) % 100 = 10 behind. A vehicle at 8 gives 97, which is
    // past half the ring and means that it is ahead.
    const int behind = (player.m_ingameListIndex - m_currentCheckPoint->m_ingameListIndex + count) % count;
    return behind >= checkPoints && behind < count / 2;
}

bool ObstacleVehicle::HasLeftCheckPoint() const {
    return !m_currentCheckPoint->IsInside(GetObject().GetWorldPose().position);
}

void ObstacleVehicle::MoveOn() {
    m_currentCheckPoint = &Ahead(1);
    List(m_currentCheckPoint);
}

// Aims one checkpoint's length ahead: with a farther aim it would cut bends.
void ObstacleVehicle::UpdateDrivePointFromCenter() {
    const Pose pose = GetObject().GetWorldPose();
    const Vec3 next = LanePoint(Ahead(1)), after = LanePoint(Ahead(2));
    // With 10 metres from next to after and 4 left to next, passed is 1 - 4 / 10 = 0.6, and the
    // aim lies 60% of the way to after. The clamp holds the aim at next while the vehicle is
    // farther off.
    const float passed = 1 - glm::distance(pose.position, next) / glm::distance(next, after);
    const Vec3 way = Normalise(Lerp(next, after, std::clamp(passed, 0.0f, 1.0f)) - pose.position);
    // Falls as the aim moves to the side, and is zero when it lies behind.
    m_verticleInputValue = std::max(glm::dot(pose.Forward(), way), 0.0f);
    m_horizontalInputValue =
        TurnToward(m_currentTurn, glm::dot(pose.Right(), way), m_maxLimit, m_minLimit, m_turnInputMultiplier);
}

void ObstacleVehicle::Drive(float time, bool mayStand) {
    for (const auto& wheel : m_turnWheels)
        wheel->m_steerAngle =
            Lerp(wheel->m_steerAngle, m_horizontalInputValue * m_steerAngle, PartOfStep(m_steerLerpSpeed, time));
    // Tighter steering lowers the limit: with a multiplier of 2, an input of 1 leaves half of
    // m_maxSpeed and an input of 2 leaves nothing.
    const float limit = m_maxSpeed * std::max(1 - std::abs(m_horizontalInputValue) / m_turnInputMultiplier, 0.0f);
    const Vec3 velocity = m_rigidBody->GetVelocity();
    m_velocityMagnitude = glm::length(velocity);
    if (m_velocityMagnitude > limit) m_rigidBody->SetVelocity(velocity * (limit / m_velocityMagnitude));
    // Fades out toward the limit: at 15 of 20 a quarter of the force is left. A limit of zero is
    // handled apart, as it would divide by zero.
    const float push = limit > 0 ? m_verticleInputValue * m_forwardForce * (limit - m_velocityMagnitude) / limit : 0;
    for (const auto& wheel : m_driveWheels) wheel->m_motorTorque = std::max(push, VehiclePhysics::IdleTorque);

    // Only unbroken slowness adds up; one step at 5 or faster, or with mayStand, starts it over.
    m_stuckTimer = !mayStand && m_velocityMagnitude < SlowestSpeed ? m_stuckTimer + time : 0;
    if (m_stuckTimer <= MostStuckSeconds) return;
    // The reset leaves the vehicle at a standstill, so it needs the full three seconds again to
    // gain speed.
    m_stuckTimer = 0;
    ResetVehicleToCurrentCP();
}

// Sounds its horn at a player who comes straight at it.
void ObstacleVehicle::WarnPlayer() {
    const Pose pose = GetObject().GetWorldPose();
    const Vec3 way = m_race->m_playerVehicle->GetPosition() - pose.position;
    const bool isInLane = std::abs(glm::dot(way, pose.Right())) < m_obsDynamicVehicle->m_actualDiameter / 2;
    // Sounds once for each SetOff, which clears m_hasWarned.
    if (m_hasWarned || !isInLane || glm::length(way) > HornDistance) return;
    m_hasWarned = true;
    m_horn->Play();
    Audio::Get().Attach(m_horn->GetInstance(), &GetObject(), true);
}

// ---- What it touches.

void ObstacleVehicle::OnContactBegin(const Contact& contact) {
    if (contact.layer == RaceLayers::Get().Vehicle) HoldStill();
}

// Renews the cooldown for as long as the touch lasts, so the freeze ends 0.1 seconds after the
// last contact.
void ObstacleVehicle::OnContactStay(const Contact& contact) {
    if (contact.layer == RaceLayers::Get().Vehicle) HoldStill();
}

void ObstacleVehicle::OnTriggerEnter(const Contact& contact) {
    if (contact.layer != RaceLayers::Get().ObstacleFlyDestroy || !contact.collider) return;
    // The collider may sit on a child, so the obstacle is searched for upwards. ObstacleFlyAway
    // reacts to this call, while ObstacleBreakableStatic keeps the empty base version.
    if (auto* obstacle = contact.collider->GetObject().GetInParents<Obstacle>())
        obstacle->OnDynamicVehicleHit(m_rigidBody->GetVelocity());
}

// A bike doesn't turn a car round.
void ObstacleVehicle::HoldStill() {
    m_collisionCooldownTime = CollisionSeconds;
    m_rigidBody->m_freeze = FreezeTurn | FreezeY;
}

void ObstacleVehicle::UpdateCollisionCooldown(float time) {
    if (m_collisionCooldownTime <= 0) return;
    m_collisionCooldownTime -= time;
    // Reached once per cooldown, in the step that uses up the time; later steps return above and
    // leave the freeze flags alone.
    if (m_collisionCooldownTime <= 0) m_rigidBody->m_freeze = FreezeNone;
}
