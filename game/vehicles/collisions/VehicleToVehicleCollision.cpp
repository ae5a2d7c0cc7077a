#include "VehicleToVehicleCollision.h"

#include "engine/physics/Body.h"
#include "game/audio/SoundController.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/vehicles/StepPart.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"
#include "game/vehicles/ai/VehicleAI_InputManager.h"

#include <glm/geometric.hpp>

#include <cmath>

using namespace engine;

namespace {
constexpr float SlideSeconds = 0.5f, AlignSeconds = 0.05f;
constexpr float SlideSpeed = 2; // metres a second
constexpr float Ahead = 0.25f;  // dot product from which the other bike is in front
constexpr float PlayerAlignPart = 0.05f, AIAlignPart = 0.5f;
constexpr float AITurnAway = 0.1f;
} // namespace

// None for a bike that fights with this one: a touch must not part them.
const Vehicle* VehicleToVehicleCollision::FindPasser(const Contact& contact) const {
    const VehicleUpdater& hub = *m_vehicleUpdater;
    const Vehicle* other = contact.body ? contact.body->GetObject().Get<Vehicle>() : nullptr;
    const bool isFoe = other && (other == hub.m_targetedVehicleForLocking ||
                                 other->VEHICLE_UPDATER->m_targetedVehicleForLocking == hub.m_vehicle);
    return isFoe ? nullptr : other;
}

void VehicleToVehicleCollision::OnCollisionEnter(const Contact& contact) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    const Vehicle* other = FindPasser(contact);
    if (other && !hub.m_isSideWallCollisionEffectActive) {
        hub.OnVehicleCollided();
        const Vec3 way = Normalise(other->GetPosition() - hub.m_vehicle->GetPosition());
        StartPush(way);
        if (hub.m_vehicle->m_isAI) {
            VehicleAI_InputManager& driver = *hub.m_vehicle->m_vehicleAI_InputManager;
            driver.m_collisionSideSign = m_forceDirectionDotValue >= 0 ? 1.0f : -1.0f;
            if (glm::dot(hub.m_vehicle->GetPose().Forward(), way) > Ahead) driver.OnVehicleCollided();
        }
    }
    SoundController& sounds = *SoundController::pInstance();
    const SoundInstance sound = sounds.m_SoundHelper.PlayOneShotSFX(
        sounds.m_commonAudioEvents.CollisionVehicleToVehicle, &hub.m_vehicle->GetObject(), hub.m_vehicleRigidbody);
    Audio::Get().SetParameter(sound, "Force", hub.m_vehicle->pSpeedRatio);
}

void VehicleToVehicleCollision::OnCollisionStay(const Contact& contact) {
    if (const Vehicle* other = FindPasser(contact))
        StartPush(Normalise(other->GetPosition() - m_vehicleUpdater->m_vehicle->GetPosition()));
}

void VehicleToVehicleCollision::StartPush(Vec3 toOther) {
    m_forceDirectionDotValue = glm::dot(m_vehicleUpdater->m_vehicle->GetPose().Right(), toOther);
    m_collisionForceDuration = SlideSeconds;
    m_vehicleToVehicleCollisionCooldown = AlignSeconds;
    m_vehicleUpdater->m_vehicleRigidbody->m_freeze = FreezeTurn;
}

void VehicleToVehicleCollision::FixedUpdate() {
    if (m_vehicleUpdater->m_isSideWallCollisionEffectActive) {
        m_vehicleToVehicleCollisionCooldown = m_collisionForceDuration = 0;
        m_vehicleUpdater->m_isVehToVehCollisionEffectActive = false;
    }
    if (m_vehicleToVehicleCollisionCooldown > 0) Align();
    if (m_collisionForceDuration > 0) Slide();
}

// Turns the bike along the track, an AI bike also a little away from the other one.
void VehicleToVehicleCollision::Align() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    Body& body = *hub.m_vehicleRigidbody;
    const Pose& track = hub.m_currentCheckPoint->m_cpTranform;
    const Vec3 forward = hub.m_vehicle->GetPose().Forward();
    const float side = m_forceDirectionDotValue >= 0 ? 1.0f : -1.0f;
    const float part =
        PartOfStep(hub.m_vehicle->m_isAI ? AIAlignPart : PlayerAlignPart, hub.m_allVehicleManager.m_stepTime);
    const Vec3 aside = hub.m_vehicle->m_isAI ? track.Right() * (side * AITurnAway) : Vec3(0);
    const Vec3 turned = Lerp(forward, track.Forward() + aside, part);
    body.MoveRotation(LookRotation(turned));
    m_vehicleToVehicleCollisionCooldown -= hub.m_allVehicleManager.m_stepTime;
    hub.m_isVehToVehCollisionEffectActive = m_vehicleToVehicleCollisionCooldown > 0;
    if (hub.m_isVehToVehCollisionEffectActive) return;
    body.m_freeze = FreezeNone;
    hub.m_vehicle->m_vehicleAI_InputManager->m_collisionSideSign = 0;
}

void VehicleToVehicleCollision::Slide() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    const float time = hub.m_allVehicleManager.m_stepTime, side = m_forceDirectionDotValue >= 0 ? 1.0f : -1.0f;
    m_collisionForceDuration -= time;
    hub.m_vehicleRigidbody->MovePosition(hub.m_vehicle->GetPosition() +
                                         hub.m_currentCheckPoint->m_verticlePlane.normal * (side * SlideSpeed * time));
}
