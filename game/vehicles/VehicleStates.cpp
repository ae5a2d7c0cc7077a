#include "VehicleStates.h"

#include "Vehicle.h"
#include "VehicleAggressiveLocking.h"
#include "VehicleBoost.h"
#include "VehicleDrift.h"
#include "VehicleInputManager.h"
#include "VehicleUpdater.h"
#include "engine/graphics/Renderers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Ground.h"
#include "engine/physics/Wheel.h"
#include "game/combat/Character.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/items/ObstacleNonBreakableStatic.h"
#include "game/race/items/ObstacleVehicleManager.h"
#include "game/shell/Utilities.h"
#include "game/vehicles/ai/VehicleAISkillManager.h"
#include "game/vehicles/ai/VehicleAI_InputManager.h"

#include <glm/geometric.hpp>

#include <algorithm>

using namespace engine;

namespace {
constexpr float SmokeHeight = 0.5f;
constexpr float BrakingThrottle = 0.2f; // below, the bike doesn't lock on to others
constexpr float FreeDistance = 5;       // metres to other bikes
constexpr float EliminatedDrag = 2;     // stops the bike within some forty metres
constexpr float DeepestWreck = 0.3f;    // metres below the road
} // namespace

std::array<std::unique_ptr<IVehicleStateInterface>, 12> MakeVehicleStates(VehicleUpdater& hub) {
    std::array<std::unique_ptr<IVehicleStateInterface>, 12> states;
    const auto state = [&states](VEHICLE_STATE value) -> auto& { return states[static_cast<std::size_t>(value)]; };
    state(VEHICLE_STATE::eCOUNTDOWN) = std::make_unique<VehicleStateCountDown>(hub);
    state(VEHICLE_STATE::eBURNOUT) = std::make_unique<VehicleStateBurnOut>(hub);
    state(VEHICLE_STATE::eRACE) = std::make_unique<VehicleStateRacePlay>(hub);
    state(VEHICLE_STATE::eRESET) = std::make_unique<VehicleStateBikeReset>(hub);
    state(VEHICLE_STATE::eFALL) = std::make_unique<VehicleStateBikeFall>(hub);
    state(VEHICLE_STATE::eRESPAWNEFFECT) = std::make_unique<VehicleStateBikeRespawn>(hub);
    state(VEHICLE_STATE::eRACECOMPLETE) = std::make_unique<VehicleStateRaceComplete>(hub);
    state(VEHICLE_STATE::eRACEELIMINATED) = std::make_unique<VehicleStateRaceEliminated>(hub);
    state(VEHICLE_STATE::eVEHICLE_HIDE) = std::make_unique<VehicleStateHide>(hub);
    state(VEHICLE_STATE::eVEHICLE_SHOW) = std::make_unique<VehicleStateShow>(hub);
    return states;
}

Vehicle& VehicleState::GetVehicle() const { return *m_vehicleUpdater.m_vehicle; }

void VehicleState::ResetSmoke(float forward) const {
    if (const auto& smoke = GetVehicle().m_damageSmokeParicle)
        smoke->GetObject().m_local.position = {0, SmokeHeight, forward};
}

void VehicleState::KeepAboveRoad() const {
    Body& body = *m_vehicleUpdater.m_vehicleRigidbody;
    const Vec3 position = GetVehicle().GetPosition(), above(0, 3, 0), velocity = body.GetVelocity();
    GroundHit road;
    if (!FindGround(position + above, position - above, road) || position.y >= road.point.y - DeepestWreck) return;
    body.MovePosition({position.x, road.point.y, position.z});
    body.SetVelocity({velocity.x, std::max(velocity.y, 0.0f), velocity.z});
}

// ---- Before the start.

void VehicleStateCountDown::Initialise() {
    m_vehicleUpdater.m_horizontalValue = m_vehicleUpdater.m_verticalValue = m_vehicleUpdater.m_currentLapTimer = 0;
    m_vehicleUpdater.m_sideFromRoadCenter = SIDE::eRIGHT_SIDE;
    m_vehicleUpdater.m_vehicleRigidbody->m_freeze = FreezeTurn;
    ResetSmoke();
}

void VehicleStateCountDown::FixedUpdate() { m_vehicleUpdater.UpdateMinimumVehicleFunction(); }

void VehicleStateBurnOut::Initialise() {
    m_vehicleUpdater.m_horizontalValue = m_vehicleUpdater.m_verticalValue = m_vehicleUpdater.m_currentLapTimer = 0;
    m_vehicleUpdater.m_vehicleRigidbody->m_freeze = FreezeTurn;
    m_vehicleUpdater.m_vehicleRigidbody->m_isKinematic = true;
}

void VehicleStateBurnOut::FixedUpdate() { m_vehicleUpdater.UpdateMinimumVehicleFunction(); }

// ---- Racing.

void VehicleStateRacePlay::Initialise() {
    m_vehicleUpdater.m_vehicleRigidbody->m_freeze = FreezeNone;
    m_vehicleUpdater.m_vehicleRigidbody->m_isKinematic = false;
    m_vehicleUpdater.m_driveAssistAutoControllPlayer = false;
    m_vehicleUpdater.m_driveAssistAutoControlDuration = 0;
    ResetSmoke();
    if (Utilities::m_disableCharVisual) GetVehicle().m_playerCharacter->SetVisible(false);
    if (Utilities::m_disableVehVisual) GetVehicle().m_vehicleVisualObjects.ActivateObject(false);
}

void VehicleStateRacePlay::FixedUpdate() {
    VehicleUpdater& hub = m_vehicleUpdater;
    hub.m_currentLapTimer += hub.m_allVehicleManager.m_stepTime;
    UpdateSideOfRoad();
    if (hub.m_isVehVehColliderOFF) UpdateVehVehColOff();
    if (GetVehicle().m_isAI) TakeAIInput();
    else TakePlayerInput();
    if (hub.m_isControlledByTargetVehicle) hub.m_horizontalValue = 0;
    // The rest of this step still runs, on the values that the reset has set.
    if (hub.m_isResetVehicle) hub.SwitchCurrentVehicleState(VEHICLE_STATE::eRESET);
    if (hub.m_verticalValue < BrakingThrottle) hub.m_vehicleAggressiveLocking->OnBrakePressed();
    if (hub.m_isBoostPressed) {
        GetVehicle().m_vehicleInputManager->m_boostPressed = false;
        hub.m_vehicleBoost->ApplyTimedBoost();
    }
    if (hub.m_isInRangeOfMainPlayer) hub.UpdateAllVehicleFunction();
    else hub.UpdateVehicleFuncNotInRange();
    UpdateSmoke();
}

void VehicleStateRacePlay::UpdateSideOfRoad() {
    const bool isLeft = m_vehicleUpdater.m_currentCheckPoint->m_verticlePlane.Distance(GetVehicle().GetPosition()) > 0;
    m_vehicleUpdater.m_sideFromRoadCenter = isLeft ? SIDE::eLEFT_SIDE : SIDE::eRIGHT_SIDE;
}

// A bike that was put back becomes solid once nothing is in its way.
void VehicleStateRacePlay::UpdateVehVehColOff() {
    if (!IsSomethingNear()) m_vehicleUpdater.SetRespawnVehCollider(false);
}

bool VehicleStateRacePlay::IsSomethingNear() const {
    const Vec3 position = GetVehicle().GetPosition();
    const auto isNear = [position](const Ref<Vehicle>& other) {
        return other && glm::length(other->GetPosition() - position) < FreeDistance;
    };
    if (std::ranges::any_of(m_vehicleUpdater.m_nearbyAllVehicles, isNear)) return true;
    CheckPoint& here = *m_vehicleUpdater.m_currentCheckPoint;
    // Obstacles in the middle of the road, where bikes are put back: how far this one is from them doesn't matter.
    for (const CheckPoint* checkPoint : {&here, &here.Previous(), &here.Next()})
        for (const auto& obstacle : checkPoint->m_staticObstaclesOnCheckPoint)
            if (glm::length(obstacle->GetObject().GetWorldPose().position - checkPoint->m_cpTranform.position) <
                obstacle->m_actualDiameter / 2)
                return true;
    ObstacleVehicleManager* traffic = m_vehicleUpdater.m_allVehicleManager.m_obstacleVehicleManager;
    return traffic && traffic->VehicleRespawnCollisionCheck(m_vehicleUpdater);
}

void VehicleStateRacePlay::TakeAIInput() {
    VehicleUpdater& hub = m_vehicleUpdater;
    const VehicleAI_InputManager& driver = *GetVehicle().m_vehicleAI_InputManager;
    hub.m_horizontalValue = driver.m_finalHorizonatlValue;
    hub.m_verticalValue = driver.m_finalVerticleValue;
    hub.m_aiLimitVelocityFactor = driver.m_velocityLimiter;
    hub.m_isResetVehicle = hub.m_isBoostPressed = hub.m_isTurnLeftRight = false;
    if (!hub.m_isObstacleCollisionTimerActive) return;
    hub.m_horizontalValue = hub.m_obstacleCollisionRandomDirection;
    hub.m_verticalValue = 0;
}

// Even while the AI driver steers, the throttle is the player's.
void VehicleStateRacePlay::TakePlayerInput() {
    VehicleUpdater& hub = m_vehicleUpdater;
    const VehicleInputManager& input = *GetVehicle().m_vehicleInputManager;
    const bool isSteering = input.m_finalHorizonatlValue != 0;
    if (hub.m_driveAssistAutoControllPlayer) {
        hub.m_driveAssistAutoControlDuration -= hub.m_allVehicleManager.m_stepTime;
        hub.m_driveAssistAutoControllPlayer = hub.m_driveAssistAutoControlDuration >= 0;
    }
    hub.m_meeleRangeAutoControllPlayer =
        hub.m_isInMeleeAttackRange && !hub.m_isControlledByTargetVehicle && !hub.m_isControllingTargetVehicle;
    hub.m_horizontalValue = input.m_finalHorizonatlValue;
    if (hub.IsAutoControlled()) {
        const bool maySteer = hub.m_meeleRangeAutoControllPlayer && !hub.m_abilityAutoControllPlayer && isSteering;
        if (!maySteer) hub.m_horizontalValue = GetVehicle().m_vehicleAI_InputManager->m_finalHorizonatlValue;
        if (isSteering) {
            hub.m_driveAssistAutoControllPlayer = false;
            hub.m_driveAssistAutoControlDuration = 0;
        }
    }
    if (hub.m_isObstacleCollisionTimerActive) hub.m_horizontalValue = hub.m_obstacleCollisionRandomDirection;
    hub.m_verticalValue = input.m_finalVerticleValue;
    hub.m_isResetVehicle = input.m_resetPressed;
    hub.m_isBoostPressed = input.m_boostPressed;
    hub.m_isTurnLeftRight = input.m_turnRightLeftPressed;
}

void VehicleStateRacePlay::UpdateSmoke() {
    const VehicleRepairIngameParams& wear = m_vehicleUpdater.m_vehicleDamageRepairParams;
    if (!m_vehicleUpdater.m_isVehicleDamageActive || !wear.m_enableDmageSmokeEffect) return;
    const float speed = std::clamp(m_vehicleUpdater.m_currentSpeed, 0.0f, wear.m_smokePosBikeSpeedMaxValue);
    ResetSmoke(MapRange(speed, 0, wear.m_smokePosBikeSpeedMaxValue, 0, wear.m_smokePosForwardMaxValue));
}

// ---- After the race.

void VehicleStateRaceComplete::Initialise() {
    GetVehicle().VEHICLE_AI_SKILL_MANAGER->UpdateVehicleSkillAfterRaceComplete();
    m_vehicleUpdater.m_driveAssistAutoControllPlayer = true; // for good: the AI driver takes over
    m_vehicleUpdater.m_vehicleBoost->StopBoost();
    m_vehicleUpdater.m_vehicleDrift->StopDrift();
    m_vehicleUpdater.SetRespawnVehCollider(false);
}

void VehicleStateRaceComplete::FixedUpdate() {
    VehicleUpdater& hub = m_vehicleUpdater;
    const VehicleAI_InputManager& driver = *GetVehicle().m_vehicleAI_InputManager;
    ResetSmoke();
    hub.m_horizontalValue = driver.m_finalHorizonatlValue;
    hub.m_verticalValue = 0;
    hub.m_aiLimitVelocityFactor = driver.m_velocityLimiter;
    hub.m_isResetVehicle = !GetVehicle().m_isAI && GetVehicle().m_vehicleInputManager->m_resetPressed;
    hub.m_isBoostPressed = hub.m_isTurnLeftRight = hub.m_isObstacleCollisionTimerActive = false;
    hub.UpdateRaceCompleteVehicleFunction();
    if (hub.m_isResetVehicle) hub.SwitchCurrentVehicleState(VEHICLE_STATE::eRESET);
}

// Nobody steers the bike any more: it has to stop before the next bend. Others ride through it.
void VehicleStateRaceEliminated::Initialise() {
    for (const auto& wheel : GetVehicle().m_allWheels) wheel->m_motorTorque = 0;
    m_vehicleUpdater.m_vehicleRigidbody->m_drag = EliminatedDrag;
    m_vehicleUpdater.m_vehicleBoost->StopBoost();
    m_vehicleUpdater.SetRespawnVehCollider(true);
}

void VehicleStateRaceEliminated::FixedUpdate() {
    GetVehicle().mMovement.StopSteering();
    KeepAboveRoad();          // who was knocked out lies there as a wreck
    constexpr float Slow = 3; // metres a second; by then both wheels are on the road
    if (glm::length(m_vehicleUpdater.m_vehicleRigidbody->GetVelocity()) < Slow) GetVehicle().KeepUpright();
}

// ---- For the tutorial.

void VehicleStateHide::Initialise() {
    if (m_vehicleUpdater.m_targetedVehicleForLocking) m_vehicleUpdater.BreakLocking();
    m_vehicleUpdater.m_canLock = false; // and no other bike locks on to it
    m_vehicleUpdater.PauseVehicle();
    GetVehicle().UpdateEngineSound(Vehicle::ENGINE_SOUND::NONE);
    GetVehicle().GetObject().SetActive(false);
}

void VehicleStateShow::Initialise() {
    if (GetVehicle().m_isAI)
        m_vehicleUpdater.m_currentCheckPoint =
            &m_vehicleUpdater.m_allVehicleManager.m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint->Previous();
    GetVehicle().GetObject().SetActive(true);
    GetVehicle().UpdateEngineSound(Vehicle::ENGINE_SOUND::STARTUP); // hiding it has ended the sounds
    GetVehicle().UpdateEngineSound(Vehicle::ENGINE_SOUND::RUNNING);
    Restore();
    m_vehicleUpdater.ResetVehicleToCurrentCP();
    m_vehicleUpdater.ResumeVehicle();
    m_vehicleUpdater.m_vehicleRigidbody->SetVelocity({0, 0, 0});
}

void VehicleStateShow::FixedUpdate() {
    m_vehicleUpdater.SwitchCurrentVehicleState(m_vehicleUpdater.m_hasCompletedRace ? VEHICLE_STATE::eRACECOMPLETE
                                                                                   : VEHICLE_STATE::eRACE);
}
