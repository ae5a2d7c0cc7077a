#include "MoveTrial.h"

#include "engine/physics/Body.h"
#include "game/combat/Character.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

namespace {

void BringTogether(Vehicle& attacker, Vehicle& victim, bool isFar) {
    const Vehicle& player = attacker.m_isAI ? victim : attacker;
    Vehicle& other = attacker.m_isAI ? attacker : victim;
    const Pose place = player.GetPose();
    Body& body = *other.VEHICLE_UPDATER->m_vehicleRigidbody;
    body.Place(place.ToWorld({isFar ? 2.0f : 1.3f, 0, isFar ? 9.0f : 0.0f}), place.rotation);
    body.SetVelocity(player.VEHICLE_UPDATER->m_vehicleRigidbody->GetVelocity());
    other.VEHICLE_UPDATER->m_currentCheckPoint = player.VEHICLE_UPDATER->m_currentCheckPoint;
    VehicleUpdater& hub = *attacker.VEHICLE_UPDATER;
    if (hub.m_targetedVehicleForLocking) hub.BreakLocking();
    hub.SetTargetVehicle(victim);
}

} // namespace

void TryMove(Vehicle& attacker, Vehicle& victim, int ability) {
    if (&attacker == &victim) return;
    const Vask_Combat::BaseAttack& move = *attacker.m_playerCharacter->abilities.at(static_cast<std::size_t>(ability));
    BringTogether(attacker, victim, move.abilityType == Vask_Combat::AbilityBasicTypes::Long_Range);
    attacker.m_playerCharacter->FillAbilityHypeByPercentage(ability, 100);
    attacker.m_playerCharacter->StartAbility(ability);
}

void TryKick(Vehicle& attacker, Vehicle& victim) {
    if (&attacker == &victim) return;
    BringTogether(attacker, victim, false);
    attacker.m_playerCharacter->mKickInCoolDown = false;
    attacker.m_playerCharacter->PlayKick();
}
