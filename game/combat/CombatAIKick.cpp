#include "CombatAIKick.h"

#include "Character.h"
#include "VehicleHealth.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/VehicleCombatManager.h"

namespace Vask_Combat {

namespace {
const Aggressiveness& LevelOf(const Character& rider) {
    return rider.GetVehicle().VEHICLE_UPDATER->m_allVehicleManager.m_vehicleCombatManager->GetCurrentAggressiveness();
}
} // namespace

void CombatAIKick::OpponentEnteredCloseRange() {
    if (mCharacterReference.GetCharState() != Character::CharacterState::Punch || mKickInvoked) return;
    const Vehicle& bike = mCharacterReference.GetVehicle();
    const float low =
        LevelOf(mCharacterReference).aI_Kick_Effective_Health / 100 * static_cast<float>(bike.m_playerHealth);
    if (bike.VEHICLE_UPDATER->m_vehicleHealth->m_health <= low) CalculateCloseRangeHealthAffectedChance();
    else CalculateCloseRangeKickChance();
    mLateKickCheckStart = !mKickInvoked;
    mLateKickTimer = LevelOf(mCharacterReference).late_Kick_Time;
}

void CombatAIKick::OpponentEnteredInMidRange() {
    if (mCharacterReference.GetCharState() == Character::CharacterState::Driving && !mKickInvoked)
        CalculateBlindkKickChance();
}

void CombatAIKick::OpponentExitClosedRange() { mLateKickCheckStart = false; }

void CombatAIKick::CancelKick() {
    OpponentExitClosedRange();
    mKickInvoked = false;
}

void CombatAIKick::CalculateBlindkKickChance() {
    const Aggressiveness& level = LevelOf(mCharacterReference);
    Roll({level.blind_Kick_Usage_Percentage, level.blind_Kick_Usage_Delay_Min, level.blind_Kick_Usage_Delay_Max});
}

void CombatAIKick::CalculateCloseRangeKickChance() {
    const Aggressiveness& level = LevelOf(mCharacterReference);
    Roll({level.aI_Kick_Usage_Percentage, level.aI_Kick_Usage_Delay_Min, level.aI_Kick_Usage_Delay_Max});
}

void CombatAIKick::CalculateCloseRangeHealthAffectedChance() {
    const Aggressiveness& level = LevelOf(mCharacterReference);
    Roll({level.aI_Kick_Effective_Health_Usage_Percentage, level.aI_Kick_Effective_Health_Usage_Delay_Min,
          level.aI_Kick_Effective_Health_Usage_Delay_Max});
}

void CombatAIKick::Roll(const Chance& chance) {
    if (static_cast<float>(engine::Random::Range(1, 100)) > chance.percentage) return;
    mKickInvoked = true;
    mTimeToInvoke = engine::Random::Range(chance.least, chance.most);
}

void CombatAIKick::Update(float seconds) {
    if (mKickInvoked && (mTimeToInvoke -= seconds) < 0) {
        mKickInvoked = false;
        mCharacterReference.PlayKick(); // dropped when the rider is busy
    }
    if (!mLateKickCheckStart || (mLateKickTimer -= seconds) > 0) return;
    mLateKickCheckStart = false;
    if (mKickInvoked) return;
    mKickInvoked = true;
    mTimeToInvoke = LevelOf(mCharacterReference).late_Kick_Delay;
}

} // namespace Vask_Combat
