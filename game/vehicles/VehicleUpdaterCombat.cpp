// The hub's dealings with other bikes: who is behind, who is locked on to whom, and blows.
#include "Vehicle.h"
#include "VehicleAggressiveLocking.h"
#include "VehicleBoost.h"
#include "VehicleEventManager.h"
#include "VehicleMovement.h"
#include "VehicleUpdater.h"
#include "game/combat/DamageType.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"

#include <glm/geometric.hpp>

#include <algorithm>

using namespace engine;

namespace {

// Both sides of the comparisons in IsTakenAsBehind are squared distances, so this limit is one as
// well: 100 stands for 10 metres measured from the checkpoint itself.
constexpr float LeastGapBehind = 100; // square metres along the road

// How far along the road a bike is from a checkpoint, squared; `own` is the checkpoint that it is on.
float SquareAlong(const CheckPoint& from, const CheckPoint& own, Vec3 position) {
    // Projecting onto the checkpoint's own plane takes out the place across the road, and leaving
    // out y takes out height, so two bikes abreast measure alike.
    const Vec3 way = own.m_verticlePlane.ClosestPoint(position) - from.m_cpTranform.position;
    return way.x * way.x + way.z * way.z;
}

// The sign points away from the blow: one from the victim's left gives 1, to its right, and one
// from its right gives -1. A blow from straight ahead or behind counts as 1.
float SideAwayFrom(const Vehicle& victim, Vec3 blow) {
    return glm::dot(victim.GetPose().Right(), Normalise(victim.GetPosition() - blow)) >= 0 ? 1.0f : -1.0f;
}

} // namespace

// Works on a copy of the race list, so dropping and sorting leave the shared list as it was. After
// sorting by rank, the first bike that passes IsTakenAsBehind is the closest in position. With
// none, or once the race is completed, the result stays null.
void VehicleUpdater::UpdateVehicleBehindPlayer() {
    m_vehicleBehindPlayer = nullptr;
    if (m_hasCompletedRace) return;
    auto behind = m_allVehicleManager.m_allVehicleHelper->m_vehicleInTheRaceList;
    std::erase_if(behind, [this](const Ref<Vehicle>& other) {
        return other->VEHICLE_UPDATER->m_currentPosRank <= m_currentPosRank;
    });
    std::ranges::stable_sort(behind, {},
                             [](const Ref<Vehicle>& other) { return other->VEHICLE_UPDATER->m_currentPosRank; });
    const auto taken =
        std::ranges::find_if(behind, [this](const Ref<Vehicle>& other) { return IsTakenAsBehind(*other); });
    if (taken != behind.end()) m_vehicleBehindPlayer = *taken;
}

bool VehicleUpdater::IsTakenAsBehind(const Vehicle& other) const {
    CheckPoint& here = *m_currentCheckPoint;
    const CheckPoint& there = *other.VEHICLE_UPDATER->m_currentCheckPoint;
    const float own = SquareAlong(here, here, m_vehicle->GetPosition()),
                its = SquareAlong(here, there, other.GetPosition());
    // This is a difference of squares, not the square of the gap: at 20 and 15 metres it is 400 -
    // 225 = 175 and counts, at 20 and 18 it is 76 and doesn't. The farther both are from the
    // checkpoint, the smaller the gap that suffices.
    if (&there == &here) return own - its > LeastGapBehind;
    // Both distances run from this bike's checkpoint and are added: 8 and 7 metres give 64 + 49 =
    // 113, which is enough, while 7 and 7 give 98.
    if (&there == &here.Previous()) return own + its > LeastGapBehind;
    int gap = here.m_listIndex - there.m_listIndex;
    // Indices start again with each lap: from 2 back to 118 on a track of 120 is -116 + 120 = 4
    // checkpoints.
    if (gap < 0) gap += m_allVehicleManager.m_totalCheckPoints;
    return gap < m_allVehicleManager.m_cpCountVehicleBehindPlayer;
}

// ---- Locks.

void VehicleUpdater::SetTargetVehicle(Vehicle& target) {
    // A lock held on another bike must be broken first, as EnableControllOpponentVehicle does, or
    // the old target would keep this bike in its list.
    m_targetedVehicleForLocking = &target;
    target.VEHICLE_UPDATER->AddTargetFrom(*m_vehicle);
    m_vehicle->VEHICLE_EVENT_MANAGER->OnTargetRangeEnter();
    UpdateCombatEvents();
}

// Needs an existing lock, as the target is used unchecked. The target's list is updated first,
// while the pointer still leads to it, and the exit event goes out when the lock is already gone.
void VehicleUpdater::BreakLocking() {
    m_targetedVehicleForLocking->VEHICLE_UPDATER->RemoveTargetFrom(*m_vehicle);
    m_targetedVehicleForLocking = nullptr;
    UpdateCombatEvents();
    m_vehicle->VEHICLE_EVENT_MANAGER->OnTargetRangeExit();
}

void VehicleUpdater::AddTargetFrom(Vehicle& vehicle) {
    if (std::ranges::find(m_targetFromVehicleForLocking, &vehicle, &Ref<Vehicle>::Get) ==
        m_targetFromVehicleForLocking.end())
        m_targetFromVehicleForLocking.push_back(&vehicle);
}

void VehicleUpdater::RemoveTargetFrom(Vehicle& vehicle) {
    std::erase_if(m_targetFromVehicleForLocking, [&vehicle](const Ref<Vehicle>& other) { return other == &vehicle; });
}

void VehicleUpdater::EnableControllOpponentVehicle(Vec3 lockOffset) {
    // Without a lock this leaves the bike neither holding nor held.
    m_isControlledByTargetVehicle = m_isControllingTargetVehicle = false;
    if (!m_targetedVehicleForLocking) return;
    VehicleUpdater& target = *m_targetedVehicleForLocking->VEHICLE_UPDATER;
    // Has to come before the target's fields are set, because it clears them. It also frees the
    // bikes that the target was holding, this one included.
    target.DisableControllOpponentVehicle();
    target.m_controlVehicleOffset = lockOffset;
    target.m_isControlledByTargetVehicle = m_isControllingTargetVehicle = true;
    target.m_controlledByVehicleForLocking = m_vehicle;
    // Both keep their sides until the hold ends.
    m_targetOnSide =
        m_vehicle->GetPose().ToLocal(target.m_vehicle->GetPosition()).x > 0 ? SIDE::eRIGHT_SIDE : SIDE::eLEFT_SIDE;
    target.m_targetOnSide = m_targetOnSide == SIDE::eRIGHT_SIDE ? SIDE::eLEFT_SIDE : SIDE::eRIGHT_SIDE;
    // Makes the lock mutual. A target that is locked on to a third bike breaks that lock first, so
    // that it drops out of the third bike's list.
    if (target.m_targetedVehicleForLocking != m_vehicle) {
        if (target.m_targetedVehicleForLocking) target.BreakLocking();
        target.SetTargetVehicle(*m_vehicle);
    }
    if (!m_vehicle->m_isAI) m_abilityAutoControllPlayer = true;
}

// Clears this bike's own state, then that of the bikes that name it as their holder. Locks are
// left in place.
void VehicleUpdater::DisableControllOpponentVehicle() {
    m_isControlledByTargetVehicle = m_isControllingTargetVehicle = false;
    m_controlledByVehicleForLocking = nullptr;
    for (const auto& other : m_allVehicleManager.m_allVehicles) { // the lock itself may be gone by now
        VehicleUpdater& held = *other->VEHICLE_UPDATER;
        if (held.m_controlledByVehicleForLocking != m_vehicle) continue;
        held.m_isControlledByTargetVehicle = held.m_isControllingTargetVehicle = false;
        held.m_controlledByVehicleForLocking = nullptr;
    }
}

bool VehicleUpdater::CanAbilityHitOnTargetVehicle() const {
    if (!m_targetedVehicleForLocking) return false;
    const VehicleUpdater& target = *m_targetedVehicleForLocking->VEHICLE_UPDATER;
    // Rank 1 leads, so a lower rank is farther ahead: from rank 4 a target at 3 can be hit
    // anywhere, one at 5 only on the same checkpoint.
    return target.m_currentCheckPoint == m_currentCheckPoint || target.m_currentPosRank < m_currentPosRank;
}

void VehicleUpdater::TriggerEventAfterCombatIdle() {
    if (!m_targetedVehicleForLocking) return;
    VehicleEventManager& events = *m_vehicle->VEHICLE_EVENT_MANAGER;
    // Raises the range events again for a lock that has lasted, from the widest range to the
    // closest.
    events.OnTargetRangeEnter();
    if (m_isInMediumAttackRange) events.OnCombatMediumRangeEnter();
    if (m_isInMeleeAttackRange) events.OnCombatMeleeRangeEnter();
}

// ---- Blows.

void VehicleUpdater::BikeKickPressed(Vehicle* target, float sideKickMovementTimer, float sideKickSlowdownSpeed,
                                     float sideKickSpeedSlowdownTimer) {
    // Without a target the blow has no effect and earns no boost.
    if (!target) return;
    VehicleUpdater& victim = *target->VEHICLE_UPDATER;
    const float side = SideAwayFrom(*target, m_vehicle->GetPosition());
    victim.m_vehicleMovement->GotKick(side, sideKickMovementTimer, sideKickSlowdownSpeed, sideKickSpeedSlowdownTimer);
    victim.m_vehicleAggressiveLocking->OnGotKicked();
    m_vehicleBoost->AddExtraBoost(Damage_Type::Kick);
}

void VehicleUpdater::BikePunchPressed(Vehicle* target) {
    if (!target) return;
    target->VEHICLE_UPDATER->m_vehicleMovement->GotPunch(SideAwayFrom(*target, m_vehicle->GetPosition()));
    m_vehicleBoost->AddExtraBoost(Damage_Type::Punch);
}
