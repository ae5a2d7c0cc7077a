#include "VehicleAggressiveLocking.h"

#include "StepPart.h"
#include "Vehicle.h"
#include "VehicleBoost.h"
#include "VehicleEventManager.h"
#include "VehicleUpdater.h"
#include "engine/physics/Body.h"
#include "game/combat/Character.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/lessons/AllVehicleFTUEController.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/VehicleAI_InputManager.h"
#include "game/vehicles/ai/VehicleCombatManager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <limits>

using namespace engine;

namespace {

constexpr float ShortPause = 0.5f, LongPause = 2, FallPause = 8, ClosedLockPause = 10;
constexpr float FarthestTarget = 40000; // for the player, squared
constexpr float TurnPart = 0.2f;        // of the turn to the player's direction, each step
constexpr float SameWay = 0.95f;        // dot product from which two directions count as the same
constexpr float RoadMargin = 1;         // metres from the road's edge; no bike is moved nearer
constexpr float EvadeBrakeSeconds = 2, EvadeBoostPause = 5;
constexpr float EvadeStep = 0.05f, FarthestEvasion = 18; // metres a step; metres from the road's middle
constexpr float MostSwerve = 5;                          // metres a second across the road: more looks like a magnet
// Metres a step by which a held bike is pulled nearer or pushed off, or its holder makes room. TornAway: metres from
// its place at which the hold ends.
constexpr float PullStep = 0.12f, PushStep = 0.3f, RoomStep = 0.1f, TornAway = 4;

// The most that a step changes, in metres a second and in metres, by nearness: 0 at the long range, 1 at the target.
const Curve SpeedByNearness{{{0, 0.1f}, {0.8f, 0.3f}, {1, 0.6f}}};
const Curve WayByNearness{{{0, 0.6f}, {0.8f, 1.8f}, {0.95f, 1.8f}, {1, 0.9f}}};

float SquareDistance(Vec3 a, Vec3 b) { return glm::dot(a - b, a - b); }
VehicleUpdater& HubOf(const Vehicle& vehicle) { return *vehicle.VEHICLE_UPDATER; }
CheckPoint& PlaceOf(const Vehicle& vehicle) { return *HubOf(vehicle).m_currentCheckPoint; }

// The place on that side of the target where the riders are level, not the bikes' middles.
Vec3 PlaceBeside(const Vehicle& target, const Vehicle& own, bool isLeft, float farther = 0) {
    const Pose marker = (isLeft ? target.m_bikeLeftPoint : target.m_bikeRightPoint)->GetWorldPose();
    const float ownRider = own.m_bikeLeftPoint->m_local.position.z;
    Vec3 place = marker.position - marker.Forward() * ownRider + marker.Right() * (isLeft ? -farther : farther);
    place.y = own.GetPosition().y;
    return place;
}

} // namespace

Vehicle& VehicleAggressiveLocking::GetVehicle() const { return *m_vehicleUpdater->m_vehicle; }
AllVehicleManager& VehicleAggressiveLocking::GetRace() const { return m_vehicleUpdater->m_allVehicleManager; }
Vehicle* VehicleAggressiveLocking::GetTarget() const { return m_vehicleUpdater->m_targetedVehicleForLocking; }
bool VehicleAggressiveLocking::IsPlayer(const Vehicle& vehicle) const { return &vehicle == GetRace().m_playerVehicle; }
float VehicleAggressiveLocking::StepsPassed() const { return GetRace().m_stepTime / TunedStep; }
float VehicleAggressiveLocking::SquareDistanceTo(const Vehicle& vehicle) const {
    return GetVehicle().SquareDistanceTo(vehicle);
}

// ---- What keeps the bike from locking.

void VehicleAggressiveLocking::OnBrakePressed() { m_lockCoolDownTimer = ShortPause; }
void VehicleAggressiveLocking::OnSideWallCollided() { m_lockCoolDownTimer = ShortPause; }
void VehicleAggressiveLocking::OnVehicleCollided() { m_lockCoolDownTimer = ShortPause; }
void VehicleAggressiveLocking::OnAbilityPerformed() { m_lockCoolDownTimer = LongPause; }
void VehicleAggressiveLocking::OnVehicleFall() { m_lockCoolDownTimer += FallPause; }
void VehicleAggressiveLocking::OnGotKicked() {
    m_lockCoolDownTimer = LongPause;
    m_kickCooldownActive = true;
}

bool VehicleAggressiveLocking::CanFightNow() const {
    const VehicleUpdater& hub = *m_vehicleUpdater;
    const VehicleCombatManager& director = *GetRace().m_vehicleCombatManager;
    return GetRace().m_raceTimer >= director.GetRules().m_initialLockDelayTimer && !director.DISABLE_COMBAT &&
           !hub.m_isControlledByTargetVehicle && !hub.m_isBikeFallEffect &&
           GetVehicle().m_vehicleCurrentState == VEHICLE_STATE::eRACE && hub.m_isInRangeOfMainPlayer &&
           !hub.m_isBoostActive && !hub.m_isRespawnBlink;
}

void VehicleAggressiveLocking::ValidateCanLock() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    hub.m_canLock = false;
    if (!CanFightNow()) return;
    if (m_lockCoolDownTimer > 0) {
        m_lockCoolDownTimer -= GetRace().m_stepTime;
    } else {
        hub.m_canLock = true;
        m_kickCooldownActive = false;
    }
    if (!hub.m_canLock) hub.m_isInMediumAttackRange = hub.m_isInLockBoundRange = hub.m_isInMeleeAttackRange = false;
}

// ---- The step.

bool VehicleAggressiveLocking::IsKickedInLesson() const {
    return m_kickCooldownActive &&
           GetRace().m_allVehicleFTUEController->CURRENT_FTUE_STATE() == VEHICLE_FTUE_STATES::eKICK;
}

void VehicleAggressiveLocking::FixedUpdate() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    if (GetRace().m_raceModeType == RACE_MODE_TYPES::eFTUE_BASED && !IsKickedInLesson()) {
        m_lockCoolDownTimer = 0;
        m_kickCooldownActive = false;
    }
    if (hub.m_isControlledByTargetVehicle) {
        RideBesideHolder();
    } else if (!hub.m_isControllingTargetVehicle) {
        ValidateCanLock();
        if (GetTarget()) FollowTarget();
        else if (hub.m_canLock) SetNearestVehicleAsTarget();
    }
    hub.m_vehicleTargetSqrDistance = m_vehicleTargetSqrDistance;
    const float time = GetRace().m_stepTime;
    m_evadeCountdownTimer = std::max(m_evadeCountdownTimer - time, 0.0f);
    m_boostUsageCooldownTimer = std::max(m_boostUsageCooldownTimer - time, 0.0f);
    UpdateVehicleMeeleTimer();
}

void VehicleAggressiveLocking::FollowTarget() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    if (!hub.m_canLock || !HubOf(*GetTarget()).m_canLock || !TargetInProximity()) return hub.BreakLocking();
    const Vehicle& target = *GetTarget(); // TargetInProximity may have changed it
    const Vec3 place = ChooseSide(target);
    if (!GetVehicle().m_isAI || !CanMoveTowardsTarget()) return;
    const VehicleCombatManager& director = *GetRace().m_vehicleCombatManager;
    const LOCK_STAGES attitude =
        IsPlayer(target) ? director.m_currentAItoPlayerLockStage : director.m_currentAItoAILockStage;
    if (attitude == LOCK_STAGES::eEVADE) return EvadeFromTarget();
    float part = attitude == LOCK_STAGES::eLOCKED ? 1 : hub.m_isInLockBoundRange ? 0.5f : 0.25f;
    if (!IsPlayer(target)) part = attitude == LOCK_STAGES::eLOCKED ? 0.5f : 0.25f;
    MoveTowardsTarget(place, part * GetRace().m_lockMoveStrength);
}

// An opponent that sticks to the player for long uses an ability.
void VehicleAggressiveLocking::UpdateVehicleMeeleTimer() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    VehicleCombatManager& director = *GetRace().m_vehicleCombatManager;
    if (!GetTarget() || !hub.m_isInMeleeAttackRange || !IsPlayer(*GetTarget())) {
        hub.m_meeleRangeWithPlayerTimer = 0;
        return;
    }
    hub.m_meeleRangeWithPlayerTimer += GetRace().m_stepTime;
    if (hub.m_meeleRangeWithPlayerTimer > director.GetCurrentAggressiveness().m_abilityUsageDelayAfterClosedLock &&
        GetVehicle().m_playerCharacter->PerformAbilityOnPlayer())
        director.m_playerAbilityTakeCooldown = ClosedLockPause;
}

// ---- Whom to fight.

void VehicleAggressiveLocking::SetNearestVehicleAsTarget() {
    Vehicle* chosen = IsPlayer(GetVehicle()) ? ChooseForPlayer() : ChooseForAI();
    if (chosen) m_vehicleUpdater->SetTargetVehicle(*chosen);
}

// The nearest bike that is ahead, or close behind.
Vehicle* VehicleAggressiveLocking::ChooseForPlayer() const {
    std::vector<Ref<Vehicle>> free;
    GetRace().GetNearbyFreeVehicles(GetVehicle(), free);
    Vehicle* chosen = nullptr;
    float nearest = FarthestTarget;
    for (const auto& other : free) {
        const float distance = SquareDistanceTo(*other);
        const bool isAhead = HubOf(*other).m_currentPosRank < m_vehicleUpdater->m_currentPosRank;
        if (distance > nearest || (!isAhead && distance >= GetRace().m_Z_targettingRangeBehindPlayer)) continue;
        nearest = distance;
        chosen = other;
    }
    return chosen;
}

// Only bikes that the combat manager has sent target the player, and they target nobody else.
Vehicle* VehicleAggressiveLocking::ChooseForAI() const {
    std::vector<Ref<Vehicle>> free;
    GetRace().GetNearbyFreeVehicles(GetVehicle(), free);
    if (m_vehicleUpdater->m_shouldTargetPlayerVehicle) {
        const auto player = std::ranges::find(free, GetRace().m_playerVehicle);
        return player == free.end() ? nullptr : player->Get();
    }
    if (free.empty() || GetRace().m_vehicleCombatManager->GetCurrentAggressiveness().m_disableAItoAICombatCompletly)
        return nullptr;
    const auto nearest =
        std::ranges::min_element(free, {}, [this](const Ref<Vehicle>& other) { return SquareDistanceTo(*other); });
    return IsPlayer(**nearest) ? nullptr : nearest->Get();
}

// Skips bikes that can't be locked: they would be dropped, chosen again, and so on.
void VehicleAggressiveLocking::UpdateTarget(float maxDistance) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    Vehicle* nearer = nullptr;
    for (const auto& other : hub.m_nearbyAllVehicles) {
        if (other == GetTarget() || HubOf(*other).m_isControlledByTargetVehicle || !HubOf(*other).m_canLock ||
            SquareDistanceTo(*other) >= maxDistance)
            continue;
        maxDistance = SquareDistanceTo(*other);
        nearer = other;
    }
    if (!nearer || (IsPlayer(*nearer) && !hub.m_shouldTargetPlayerVehicle)) return;
    hub.BreakLocking();
    hub.SetTargetVehicle(*nearer);
}

// ---- Keeping the target.

bool VehicleAggressiveLocking::TargetInProximity() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    if (hub.m_shouldTargetPlayerVehicle && IsPlayer(*GetTarget())) return KeepsPlayerInReach();
    m_closedLockTimerWithPlayer = 0;
    m_vehicleTargetSqrDistance = SquareDistanceTo(*GetTarget());
    hub.m_isInMediumAttackRange = hub.m_isInLockBoundRange = hub.m_isInMeleeAttackRange = false;
    if (hub.m_shouldTargetPlayerVehicle || !IsInReach(*GetTarget())) return false;
    if (m_vehicleTargetSqrDistance > GetRace().m_lockBoundDistance) {
        UpdateTarget(m_vehicleTargetSqrDistance);
        m_vehicleTargetSqrDistance = SquareDistanceTo(*GetTarget());
    }
    SetRanges(m_vehicleTargetSqrDistance, true);
    return true;
}

bool VehicleAggressiveLocking::KeepsPlayerInReach() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    m_vehicleTargetSqrDistance = SquareDistanceTo(*GetTarget());
    const bool isInReach = m_vehicleTargetSqrDistance < GetRace().m_longRangeAttackDistance;
    SetRanges(m_vehicleTargetSqrDistance, true);
    m_closedLockTimerWithPlayer = hub.m_isInMeleeAttackRange ? m_closedLockTimerWithPlayer + GetRace().m_stepTime : 0;
    const Aggressiveness& level = GetRace().m_vehicleCombatManager->GetCurrentAggressiveness();
    if (m_closedLockTimerWithPlayer > level.m_abilityUsageDelayAfterClosedLock) {
        m_closedLockTimerWithPlayer = 0;
        GetVehicle().VEHICLE_EVENT_MANAGER->OnClosedRangeAbilityHitOnPlayer();
    }
    return isInReach;
}

bool VehicleAggressiveLocking::IsInReach(const Vehicle& target) const {
    const AllVehicleManager& race = GetRace();
    const VehicleUpdater &own = *m_vehicleUpdater, &player = HubOf(*race.m_playerVehicle);
    if (IsPlayer(target)) return false;
    if (IsPlayer(GetVehicle())) {
        if (own.m_currentPosRank >= HubOf(target).m_currentPosRank) return IsNeighbour(target);
        return &PlaceOf(target) == own.m_currentCheckPoint ||
               m_vehicleTargetSqrDistance < race.m_Z_targettingRangeBehindPlayer;
    }
    if (race.m_vehicleCombatManager->GetCurrentAggressiveness().m_disableAItoAICombatCompletly) return false;
    if (own.m_currentPosRank < player.m_currentPosRank) return IsNeighbour(target);
    return (player.m_currentCheckPoint == own.m_currentCheckPoint || player.m_currentCheckPoint == &PlaceOf(target)) &&
           m_vehicleTargetSqrDistance < race.m_longRangeAttackDistance;
}

bool VehicleAggressiveLocking::IsNeighbour(const Vehicle& target) const {
    CheckPoint &own = *m_vehicleUpdater->m_currentCheckPoint, &other = PlaceOf(target);
    return (&own == &other || &own.Next() == &other || &own.Previous() == &other || &own.Next(2) == &other ||
            &own.Previous(2) == &other) &&
           m_vehicleTargetSqrDistance < GetRace().m_longRangeAttackDistance;
}

void VehicleAggressiveLocking::SetRanges(float distance, bool isBoundIncluded) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    const AllVehicleManager& race = GetRace();
    hub.m_isInMediumAttackRange = distance < race.m_mediumRangeAttackDistance;
    hub.m_isInLockBoundRange =
        distance < race.m_lockBoundDistance || (isBoundIncluded && distance == race.m_lockBoundDistance);
    hub.m_isInMeleeAttackRange = distance < race.m_meleeRangeAttackDistance;
}

void VehicleAggressiveLocking::UpdateCombatRangeValues() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    hub.m_isInMediumAttackRange = hub.m_isInLockBoundRange = hub.m_isInMeleeAttackRange = false;
    if (GetTarget()) SetRanges(SquareDistanceTo(*GetTarget()), false);
}

// ---- Riding beside the target.

Vec3 VehicleAggressiveLocking::ChooseSide(const Vehicle& target) {
    const Vec3 own = GetVehicle().GetPosition();
    const Vec3 left = PlaceBeside(target, GetVehicle(), true), right = PlaceBeside(target, GetVehicle(), false);
    const bool isLeft = SquareDistance(own, left) <= SquareDistance(own, right);
    m_vehicleUpdater->m_targetOnSide = isLeft ? SIDE::eRIGHT_SIDE : SIDE::eLEFT_SIDE;
    return isLeft ? left : right;
}

// Always if the target has chosen this bike too. Otherwise only on its free side, and only the nearest bike there.
bool VehicleAggressiveLocking::CanMoveTowardsTarget() const {
    const VehicleUpdater &hub = *m_vehicleUpdater, &target = HubOf(*GetTarget());
    const Aggressiveness& level = GetRace().m_vehicleCombatManager->GetCurrentAggressiveness();
    if (target.m_isBoostActive) return false;
    if (target.m_targetedVehicleForLocking == &GetVehicle()) return true;
    if (!(IsPlayer(*GetTarget()) ? level.m_canMultipleAiSideLockPlayer : level.m_canMultipleAiSideLockAI)) return false;
    if (hub.m_targetOnSide != target.m_targetOnSide || target.m_isControlledByTargetVehicle ||
        target.m_isControllingTargetVehicle)
        return false;
    return std::ranges::none_of(target.m_targetFromVehicleForLocking, [&](const Ref<Vehicle>& other) {
        return other && other != &GetVehicle() && HubOf(*other).m_targetOnSide == hub.m_targetOnSide &&
               HubOf(*other).m_vehicleTargetSqrDistance < m_vehicleTargetSqrDistance;
    });
}

void VehicleAggressiveLocking::MoveTowardsTarget(Vec3 place, float strength) {
    const VehicleUpdater& hub = *m_vehicleUpdater;
    const Vehicle& target = *GetTarget();
    const Pose own = GetVehicle().GetPose(), other = target.GetPose();
    const CheckPoint& here = *hub.m_currentCheckPoint;
    // A bike at an angle to the road is only moved toward its middle.
    const bool isTowardMiddle = hub.m_targetOnSide == SIDE::eRIGHT_SIDE ? hub.m_distanceFromCPVerticlePlane > 0
                                                                        : hub.m_distanceFromCPVerticlePlane < 0;
    if (glm::dot(here.GetForward(), own.Forward()) <= GetRace().m_moveTowardsDotValueBound && !isTowardMiddle) return;
    MatchSpeed(target);
    Body& body = *hub.m_vehicleRigidbody;
    if (IsPlayer(target) && hub.m_isInMediumAttackRange)
        body.MoveRotation(LerpRotation(own.rotation, other.rotation, PartOfStep(TurnPart, GetRace().m_stepTime)));
    const bool isOnRoad = std::abs(here.m_verticlePlane.Distance(place)) < GetRace().m_roadWidthFromCenter - RoadMargin;
    if (glm::dot(own.Forward(), other.Forward()) <= SameWay || !isOnRoad) return;
    const float nearness = 1 - SquareDistance(place, own.position) / GetRace().m_longRangeAttackDistance;
    const float most = WayByNearness.At(nearness) * strength * StepsPassed(),
                swerve = MostSwerve * GetRace().m_stepTime;
    const Vec3 way = engine::MoveToward(own.position, place, most) - own.position;
    const float aside = glm::dot(way, own.Right());
    body.MovePosition(own.position + way + own.Right() * (std::clamp(aside, -swerve, swerve) - aside));
}

void VehicleAggressiveLocking::MatchSpeed(const Vehicle& target) {
    Body& body = *m_vehicleUpdater->m_vehicleRigidbody;
    const Vec3 velocity = body.GetVelocity();
    const float own = glm::length(velocity), wanted = glm::length(HubOf(target).m_vehicleRigidbody->GetVelocity());
    if (own >= wanted) return;
    const float nearness = 1 - m_vehicleTargetSqrDistance / GetRace().m_longRangeAttackDistance;
    body.SetVelocity(Normalise(velocity) * MoveToward(own, wanted, SpeedByNearness.At(nearness) * StepsPassed()));
}

void VehicleAggressiveLocking::EvadeFromTarget() {
    const VehicleUpdater& hub = *m_vehicleUpdater;
    if (m_evadeCountdownTimer <= 0) ChooseEvasion();
    if (m_evadeStates == EVADE_STATES::eMOVEAWAY) return MoveAway();
    if (!hub.m_isInLockBoundRange) return;
    if (m_evadeStates == EVADE_STATES::eBREKE) {
        GetVehicle().m_vehicleAI_InputManager->m_brekePressCountdown = EvadeBrakeSeconds;
    } else if (m_boostUsageCooldownTimer <= 0) {
        m_boostUsageCooldownTimer = EvadeBoostPause;
        hub.m_vehicleBoost->ApplyTimedBoost();
    }
}

void VehicleAggressiveLocking::ChooseEvasion() {
    m_evadeCountdownTimer = Random::Range(5.0f, 10.0f);
    const float chance = Random::Range(0.0f, 100.0f);
    if (chance >= 75) m_evadeStates = EVADE_STATES::eBREKE;
    else if (chance >= 50) m_evadeStates = EVADE_STATES::eMOVEAWAY;
    else if (m_vehicleUpdater->m_boostCooldownTimer <= 0) m_evadeStates = EVADE_STATES::eBOOST;
    else m_evadeStates = Random::Range(0.0f, 100.0f) < 50 ? EVADE_STATES::eMOVEAWAY : EVADE_STATES::eBREKE;
}

void VehicleAggressiveLocking::MoveAway() {
    const VehicleUpdater& hub = *m_vehicleUpdater;
    if (!hub.m_isInMediumAttackRange || std::abs(hub.m_distanceFromCPVerticlePlane) >= FarthestEvasion) return;
    const Pose own = GetVehicle().GetPose();
    const float side = hub.m_targetOnSide == SIDE::eLEFT_SIDE ? 1.0f : -1.0f;
    hub.m_vehicleRigidbody->MovePosition(own.position + own.Right() * (side * EvadeStep * StepsPassed()));
}

// While another rider holds this one.
void VehicleAggressiveLocking::RideBesideHolder() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    const Vehicle* holder = hub.m_controlledByVehicleForLocking;
    if (!holder) {
        hub.m_isControlledByTargetVehicle = false;
        return;
    }
    m_vehicleTargetSqrDistance = SquareDistanceTo(*holder);
    const bool isLeft = hub.m_targetOnSide == SIDE::eRIGHT_SIDE;
    const Pose beside = holder->GetPose();
    const Vec3 own = beside.ToLocal(GetVehicle().GetPosition());
    Vec3 wanted = beside.ToLocal(PlaceBeside(*holder, GetVehicle(), isLeft, hub.m_controlVehicleOffset.x));
    wanted.y = 0;
    if (glm::distance(own, wanted) < TornAway) return GoAlongWith(*holder, own, wanted);
    GetVehicle().m_playerCharacter->EnableRagdoll(); // does nothing unless an ability has hit the rider
    HubOf(*holder).DisableControllOpponentVehicle();
}

// The held bike takes the holder's velocity, or it would not slide through bends with him, nor fall after a ramp. If a
// wall presses it against him, he makes room. `own` and `wanted` are places in the holder's space.
void VehicleAggressiveLocking::GoAlongWith(const Vehicle& holder, Vec3 own, Vec3 wanted) {
    Body &body = *m_vehicleUpdater->m_vehicleRigidbody, &other = *HubOf(holder).m_vehicleRigidbody;
    const Pose beside = holder.GetPose();
    const float lack = std::abs(wanted.x) - std::abs(own.x), steps = StepsPassed();
    body.SetVelocity(other.GetVelocity());
    body.SetSpin({0, 0, 0});
    body.MovePosition(beside.ToWorld(engine::MoveToward(own, wanted, (lack > 0 ? PushStep : PullStep) * steps)));
    body.MoveRotation(beside.rotation);
    const float room = std::clamp(lack, 0.0f, RoomStep * steps);
    other.MovePosition(beside.position - beside.Right() * std::copysign(room, wanted.x));
}
