/*
 * Makes a bike feel the obstacles it hits. ObstacleCollision looks up the impact for the kind of
 * obstacle, then applies bounce, sound, damage, loss of speed and possibly a fall. FixedUpdate
 * must run each step afterwards: it hands the loss of speed to the updater while letting it fade,
 * and ends the bounce period.
 */
#include "VehicleObstacleCollision.h"

#include "engine/audio/SoundEmitter.h"
#include "engine/physics/Body.h"
#include "game/audio/SoundController.h"
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/items/Obstacle.h"
#include "game/vehicles/StepPart.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>

using namespace engine;

namespace {
constexpr float RecoveryPart = 0.01f, LeastReduction = 0.01f; // each step
constexpr float LeastSpeedLeft = 10;
// This is the cosine of 60 degrees, so a bike heading within 30 degrees of the surface only
// brushes it.
constexpr float FullHit = 0.5f; // dot product of heading and contact normal; less is a brush
constexpr float BounceSpeed = 20, BounceSeconds = 0.4f;
} // namespace

void VehicleObstacleCollision::ObstacleCollision(const Obstacle& obstacle, const ContactPoint& contact) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    const ObstacleCommonStats impact =
        ObstacleScriptableObject::Get().FindImpact(obstacle.m_obstacleGroupType, obstacle.m_obstacleObjectType);
    // Only obstacles that don't break throw the bike back.
    if (obstacle.m_obstacleGroupType == OBSTACLE_TYPE::eNONBREAKABLE_STATIC ||
        obstacle.m_obstacleGroupType == OBSTACLE_TYPE::eNONBREAKABLE_DYNAMIC)
        OnStaticObjectCollision(contact);
    PlaySounds(obstacle);
    hub.m_vehicleHealth->ObstacleCollision(impact.m_vehicleDamagePercentage);
    const float topSpeed = hub.m_vehicle->m_maxSpeed;
    // Losses from several hits add up, but at least 10 of the top speed remains. At a top speed of
    // 60 and 30 percent a hit, the loss goes 18, 36, then 50 instead of 54.
    m_obsColSpeedRedctn = std::min(m_obsColSpeedRedctn + topSpeed * impact.m_vehicleSpeedReductionPercentage / 100,
                                   topSpeed - LeastSpeedLeft);
    // A bike that only brushes past traffic doesn't fall.
    const bool isBrushed = obstacle.m_obstacleGroupType == OBSTACLE_TYPE::eNONBREAKABLE_DYNAMIC &&
                           std::abs(glm::dot(hub.m_vehicle->GetPose().Forward(), contact.normal)) < FullHit;
    if (impact.m_shouldVehicleFallOnHit && !isBrushed) {
        // The rider is thrown off before the bike goes down.
        hub.m_vehicle->m_playerCharacter->EnableRagdollForCrash();
        hub.BikeFall(); // a rider in the middle of an ability stays on, but the bike falls
        hub.m_bikeFallTimerEnable = true;
    }
    hub.m_didHitObstacle = true;
}

void VehicleObstacleCollision::OnStaticObjectCollision(const ContactPoint& contact) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    const Pose pose = hub.m_vehicle->GetPose();
    // Mirrors the heading at the surface, which needs a normal of length 1. The push is added to
    // the present velocity, so a fast bike may still move towards the obstacle.
    const Vec3 away = glm::reflect(pose.Forward(), contact.normal);
    hub.m_vehicleRigidbody->SetVelocity(hub.m_vehicleRigidbody->GetVelocity() + away * BounceSpeed);
    // Each contact restarts the bounce period.
    m_timer = BounceSeconds;
    // The side is chosen only by the first contact of a bounce period. Otherwise a bike scraping
    // along a wall could be switched from side to side.
    if (std::exchange(hub.m_isObstacleCollisionTimerActive, true)) return;
    hub.m_obstacleCollisionRandomDirection = glm::dot(pose.Right(), away) > 0 ? 1.0f : -1.0f;
}

void VehicleObstacleCollision::PlaySounds(const Obstacle& obstacle) const {
    const Vehicle& vehicle = *m_vehicleUpdater->m_vehicle;
    SoundController& sounds = *SoundController::pInstance();
    const auto play = [&](const std::string& event) {
        // The parameter belongs to the sound instance, so the sound has to be started first.
        const SoundInstance sound = sounds.m_SoundHelper.PlayOneShotSFX(event, &vehicle.GetObject());
        Audio::Get().SetParameter(sound, "Force", vehicle.pSpeedRatio);
    };
    switch (obstacle.m_obstacleObjectType) {
    case OBSTACLE_TYPE_OBJECT::BS_BARREL: play(sounds.m_commonAudioEvents.ObstacleWoodenBarrel); break;
    case OBSTACLE_TYPE_OBJECT::BS_TABLE: play(sounds.m_commonAudioEvents.ObstacleTable); break;
    case OBSTACLE_TYPE_OBJECT::BS_LADDER: play(sounds.m_commonAudioEvents.ObstacleLadder); break;
    default: break;
    }
    // Separate from the switch, so one hit can play an object's sound and this one together.
    if (obstacle.m_obstacleGroupType == OBSTACLE_TYPE::eNONBREAKABLE_STATIC)
        play(sounds.m_commonAudioEvents.ObstacleNonBreakable);
    if (!obstacle.hitObstacleEventEmitter) return;
    obstacle.hitObstacleEventEmitter->Play();
    obstacle.hitObstacleEventEmitter->SetParameter("Force", vehicle.pSpeedRatio);
}

void VehicleObstacleCollision::FixedUpdate() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    // Takes off a part of what is left, so recovery is quick at first and then slows. The
    // threshold ends the endless approach to 0.
    if (m_obsColSpeedRedctn > LeastReduction)
        m_obsColSpeedRedctn =
            Lerp(m_obsColSpeedRedctn, 0, PartOfStep(RecoveryPart, hub.m_allVehicleManager.m_stepTime));
    // Written even when nothing is fading, so the updater holds the current value.
    hub.m_ObstacleSpeedReduction = m_obsColSpeedRedctn;
    if (!hub.m_isObstacleCollisionTimerActive) return;
    m_timer -= hub.m_allVehicleManager.m_stepTime;
    // Clearing the flag lets the next contact choose a side again.
    hub.m_isObstacleCollisionTimerActive = m_timer > 0;
}
