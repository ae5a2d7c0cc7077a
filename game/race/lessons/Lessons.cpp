/*
 * Stages the lessons of the tutorial race: steering, a first special move, the boost, the kick and
 * a second move. In each, Initialise sets the scene, Step watches for the right moment and calls
 * Ask, and OnUIActionPerformed notes that the move was made. Step then counts down a wait and
 * switches the controller to the next state; the last lesson ends the race instead. The special
 * moves and the kick also listen to the player's rider from construction on, so their handlers
 * first check that it is their turn.
 */
#include "Lessons.h"

#include "AllVehicleFTUEController.h"
#include "engine/physics/Body.h"
#include "engine/physics/Wheel.h"
#include "game/combat/Character.h"
#include "game/combat/body/RiderRig.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleInputManager.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>

namespace {

// From 80 to 100 at 3 per second takes about 6.7 seconds, the least time before a special move is
// first asked for.
constexpr float AlmostCharged = 80, ChargePerSecond = 3; // percent
constexpr float MostUnasked = 99;              // percent: at 100 the button lights up, but it does nothing yet
constexpr float RidesOff = 150, Leaves = -150; // speed units: the opponent gets ahead, or falls behind
constexpr float WindUp = 0.4f, KickSeconds = 1, WaitAfterKick = 5;
constexpr float PromptAgain = 5; // seconds after a move that came to nothing

} // namespace

// ---- To steer.

void VehicleFTUE_Turn::Initialise() {
    VehicleFTUE_Lesson::Initialise();
    m_isTurnDone = false;
    SetHype(1, 0);
    m_allVehicleManager.m_allVehicleFTUEController->DesableAllAI(m_allVehicleManager);
}

void VehicleFTUE_Turn::Step() {
    AllVehicleManager& race = m_allVehicleManager;
    // Held at 80 in every step, the value from which the next lesson goes on filling the same
    // meter.
    SetHype(0, AlmostCharged);
    if (m_isTurnDone) {
        if ((m_waitTime -= StepTime()) < 0)
            race.m_allVehicleFTUEController->SwitchCurrentVehicleFTUEState(VEHICLE_FTUE_STATES::eABILITY_1);
    } else if (!race.m_FTUE_TurnFrontCP) { // this track has no bend for it
        // Counts as done without asking; otherwise the tutorial would never get past this lesson.
        OnUIActionPerformed();
    } else if (!IsWaiting() && m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint == race.m_FTUE_TurnFrontCP) {
        Ask();
    }
}

void VehicleFTUE_Turn::OnUIActionPerformed() {
    m_isTurnDone = true;
    m_waitTime = 3;
}

// ---- To use a special move.

VehicleFTUE_Ability::VehicleFTUE_Ability(AllVehicleManager& race, int ability)
    : VehicleFTUE_Lesson(race), m_ability(ability) {
    // Both special-move lessons hear every move of the rider, whichever it was.
    GetRider().OnAbilityComplete.Add(this, &VehicleFTUE_Ability::OnAbilityPerformCompleted);
}

void VehicleFTUE_Ability::Initialise() {
    VehicleFTUE_Lesson::Initialise();
    m_isPauseDone = m_isAbilityExecuted = false;
    m_hypeFillPercent = AlmostCharged;
    BringOpponentAlongside();
}

void VehicleFTUE_Ability::Step() {
    if (m_isAbilityExecuted) {
        if ((m_waitTime -= StepTime()) < 0) GoOn();
        return;
    }
    PaceOpponent();
    // The count goes on even while the opponent is out of reach, and stops at 100.
    m_hypeFillPercent = std::min(m_hypeFillPercent + ChargePerSecond * StepTime(), 100.0f);
    if (!m_isPauseDone) {
        // A punch that lands while he is asked would fill the other move's meter.
        const bool isFree = GetRider().mCanPerformAbility && !GetRider().currentAbility && !GetRider().IsFistOut();
        const bool isReady =
            m_hypeFillPercent >= 100 && isFree && m_playerVehicle->VEHICLE_UPDATER->m_isInMeleeAttackRange;
        // With the count at 100 but the opponent too far away, the meter shows 99. It jumps to 100
        // in the very step in which the player is asked.
        SetHype(m_ability, isReady ? 100 : std::min(m_hypeFillPercent, MostUnasked));
        if (!isReady) return;
        m_isPauseDone = true;
        // Punching stays off until the move is completed.
        LetThemPunch(false);
        Ask();
    } else if (!IsWaiting() && (m_charResetAgain -= StepTime()) < 0) {
        // The move was not completed in time after the answer: the conditions are checked afresh
        // from the next step, and he is asked again.
        m_isPauseDone = false;
    }
}

void VehicleFTUE_Ability::Perform() { GetRider().StartAbility(m_ability); }
void VehicleFTUE_Ability::OnUIActionPerformed() { m_charResetAgain = PromptAgain; }

void VehicleFTUE_Ability::OnAbilityPerformCompleted() {
    AllVehicleFTUEController& lessons = *m_allVehicleManager.m_allVehicleFTUEController;
    // The state is checked first, so that a move made in another lesson leaves this one's flag
    // alone. The exchange lets only the first completion count; a second would start the wait
    // again.
    if (lessons.CURRENT_FTUE_STATE() != GetState() || std::exchange(m_isAbilityExecuted, true)) return;
    m_waitTime = 2;
    SetPace(Leaves);
    LetThemPunch(true);
}

// From here on to the end of the race nobody is hurt.
void VehicleFTUE_Ability_1::Initialise() {
    for (const auto& vehicle : m_allVehicleManager.m_allVehicles)
        vehicle->m_damage = vehicle->m_kickDamage = vehicle->m_punchDamage = 0;
    // The second meter stays empty, so only the first move is on offer.
    SetHype(1, 0);
    VehicleFTUE_Ability::Initialise();
}

void VehicleFTUE_Ability_1::GoOn() {
    m_allVehicleManager.m_allVehicleFTUEController->SwitchCurrentVehicleFTUEState(VEHICLE_FTUE_STATES::eBOOST);
}

void VehicleFTUE_Ability_2::Step() {
    // The other way round from the first special move: here the first meter is kept empty.
    SetHype(0, 0);
    VehicleFTUE_Ability::Step();
}

void VehicleFTUE_Ability_2::GoOn() {
    // The lesson is over before the race is wound up, so the controller has nothing more to step.
    m_allVehicleManager.m_allVehicleFTUEController->SwitchCurrentVehicleFTUEState(VEHICLE_FTUE_STATES::eNONE);
    m_allVehicleManager.m_allVehicleHelper->UpdateRankForFTUE();
    m_allVehicleManager.m_allVehicleHelper->CompleteAllRemainingPlayers();
}

// ---- To boost.

void VehicleFTUE_Boost::Initialise() {
    VehicleFTUE_Lesson::Initialise();
    m_isBoosted = false;
    SetHype(1, 0);
    // Undoes what BringOpponentAlongside set: here the opponent must be free to ride away.
    m_allVehicleManager.m_lockMoveStrength = 0;
    m_allVehicleManager.m_moveTowardsDotValueBound = 1;
    ShowOpponent();
    SetPace(RidesOff);
}

void VehicleFTUE_Boost::Step() {
    SetHype(0, 0);
    if (m_isBoosted) return FollowBoost();
    const int lead = FindLead();
    // Steers the opponent into a window of two or three checkpoints ahead. At 1 he still hurries,
    // at 4 he is slowed, and only at 2 or 3 is the player asked.
    SetPace(lead > 3 ? Leaves : RidesOff);
    const bool canBoost = m_playerVehicle->m_vehicleCurrentState == VEHICLE_STATE::eRACE; // not after a fall
    if (IsWaiting() || lead < 2 || lead > 3 || !canBoost) return;
    // A cooldown still running from an earlier boost must not spoil the one that is asked for.
    m_playerVehicle->VEHICLE_UPDATER->m_boostCooldownTimer = 0;
    Ask();
}

void VehicleFTUE_Boost::FollowBoost() {
    if (!m_playerVehicle->VEHICLE_UPDATER->m_isBoostActive) {
        if ((m_waitTime -= StepTime()) <= 0)
            m_allVehicleManager.m_allVehicleFTUEController->SwitchCurrentVehicleFTUEState(VEHICLE_FTUE_STATES::eKICK);
    } else if (++m_frameCounter == 2) { // the opponent drops back
        // Done once, in the second step that finds the boost active, because the counter then runs
        // past 2. At a player's speed of 40 the opponent drops to 20.
        for (const auto& wheel : m_aiVehicle->m_allWheels) wheel->m_motorTorque = 0;
        const engine::Vec3 velocity = m_playerVehicle->VEHICLE_UPDATER->m_vehicleRigidbody->GetVelocity();
        m_aiVehicle->VEHICLE_UPDATER->m_vehicleRigidbody->SetVelocity(velocity / 2.0f);
    }
}

void VehicleFTUE_Boost::Perform() { m_allVehicleManager.m_playerInputManager->BoostPressed(); }

void VehicleFTUE_Boost::OnUIActionPerformed() {
    m_isBoosted = true;
    m_waitTime = 2;
    m_frameCounter = 0;
    SetPace(-250);
}

// ---- To kick.

VehicleFTUE_Kick::VehicleFTUE_Kick(AllVehicleManager& race) : VehicleFTUE_Lesson(race) {
    GetRider().KickHitSuccessful.Add(this, &VehicleFTUE_Kick::OnKickHit);
}

void VehicleFTUE_Kick::Initialise() {
    VehicleFTUE_Lesson::Initialise();
    // The lesson may run again with the same object, so no flag may be left over.
    m_isKickDone = m_hasHit = m_isAIAbilityPref = false;
    BringOpponentAlongside();
}

void VehicleFTUE_Kick::Step() {
    SetHype(0, 0);
    if (m_isKickDone) {
        // Just below the 80 with which the next lesson starts this meter.
        SetHype(1, 78);
        // The wait starts at 5, so for the first second it is above 4 and the kick may still land.
        // After that, without a hit, the flag falls and the next step sets the scene again; with a
        // hit, the rest of the wait runs out and the next lesson begins.
        m_isKickDone = m_hasHit || m_waitTime > WaitAfterKick - KickSeconds; // else it fell short: once more
        if ((m_waitTime -= StepTime()) >= 0) return;
        return m_allVehicleManager.m_allVehicleFTUEController->SwitchCurrentVehicleFTUEState(
            VEHICLE_FTUE_STATES::eABILITY_2);
    }
    if (IsWaiting()) return;
    PaceOpponent();
    // Leaving the range starts everything over: he must stay in reach for two seconds on end
    // before the fist goes up.
    if (!m_playerVehicle->VEHICLE_UPDATER->m_isInMeleeAttackRange) {
        m_kickWaitTime = 2;
        m_abilityPrefTime = WindUp;
        m_isAIAbilityPref = false;
        return;
    }
    // The opponent would not stay long enough to wind up beside a player who never rides straight.
    if (!m_playerVehicle->VEHICLE_UPDATER->m_isControllingTargetVehicle) HoldOpponent(true);
    if ((m_kickWaitTime -= StepTime()) >= 0) return;
    LetThemPunch(false); // the picture shall show the opponent's fist, not the player's
    const Vask_Combat::Character& rider = GetRider();
    // The rider must be able to kick right away, or the player would be asked for something he
    // can't do.
    if (rider.mKickInCoolDown || !rider.mCanPerformAbility || !rider.GetRig().IsResting()) return;
    // The exchange starts the wind-up only once. The question follows when its 0.4 seconds are
    // over, so the picture stops with the fist raised.
    if (!std::exchange(m_isAIAbilityPref, true)) GetOpposingRider().EnableFTUEAbilityForAI(WindUp);
    if ((m_abilityPrefTime -= StepTime()) < 0) Ask();
}

void VehicleFTUE_Kick::HoldOpponent(bool maySteer) {
    VehicleUpdater& player = *m_playerVehicle->VEHICLE_UPDATER;
    player.EnableControllOpponentVehicle({0, 0, 0});
    // Cleared after the call above, so that it ends up false whatever that call did to it.
    if (maySteer) player.m_abilityAutoControllPlayer = false;
    GetRider().mEnableOpponentBikeCalled = true;
}

void VehicleFTUE_Kick::Perform() { GetRider().PlayKick(); }

void VehicleFTUE_Kick::OnUIActionPerformed() {
    m_isKickDone = true;
    m_waitTime = WaitAfterKick;
    SetPace(0);
    SetHype(1, 78);
    LetThemPunch(true);
    HoldOpponent(false); // this kick must not miss
}

void VehicleFTUE_Kick::OnKickHit() {
    // Hits count only between the answer and the end of the second given to the kick.
    if (!m_isKickDone || m_allVehicleManager.m_allVehicleFTUEController->CURRENT_FTUE_STATE() != GetState()) return;
    m_hasHit = true;
    GetOpposingRider().EnableRagdollForCrash();
}
