// Punches and kicks: when they go out, and what they do where they land.
#include "Character.h"
#include "CombatAIKick.h"
#include "CombatTest.h"
#include "RPGStats.h"
#include "VehicleHealth.h"
#include "body/BikeSway.h"
#include "body/FightStyle.h"
#include "body/RiderRig.h"
#include "engine/core/World.h"
#include "engine/physics/Body.h"
#include "game/audio/SoundController.h"
#include "game/presentation/effects/HitStar.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"
#include "game/vehicles/ai/VehicleCombatManager.h"

#include <algorithm>

using namespace engine;

namespace Vask_Combat {

namespace {

// Seconds. A raised fist warns the opponent, and may strike early.
constexpr float FirstPause = 0.15f, PauseAfterHit = 0.9f, FistIsUp = 0.45f;
constexpr float LeastUneven = 0.8f, MostUneven = 1.25f; // no two pauses are alike

// A kick taken: seconds pushed aside, speed units, seconds slowed down.
constexpr float sideKickMovementTimer = 0.5f, sideKickSlowdownSpeed = 15, sideKickSpeedSlowdownTimer = 1;

// Speed of a rider that a blow throws off: metres a second away from it and up.
constexpr float ThrownAside = 2.5f, ThrownUp = 4.5f;

// Goes through the blows in turn: with three of them the indices run 0, 1, 2, 0. The caller keeps
// the counter, so punches and kicks each have their own turn. The list must not be empty, or the
// remainder would divide by zero.
const std::string& NextOf(const std::vector<std::string>& blows, std::size_t& next) {
    return blows[next++ % blows.size()];
}

// A sideways direction of the first bike, pointing away from the other; how far one is ahead
// doesn't matter. If they are exactly in line, it is to the right.
Vec3 AwayFrom(const Vehicle& bike, const Vehicle& other) {
    const Vec3 right = bike.GetPose().Right();
    return glm::dot(right, bike.GetPosition() - other.GetPosition()) >= 0 ? right : -right;
}

} // namespace

// ---- Ranges.

void Character::TargetInMeleeRange() {
    // Set before anything else, because CanPunch and CanReach, used further down, depend on it.
    mEnemyInRange = true;
    Vehicle* target = mVehicleScript->VEHICLE_UPDATER->m_targetedVehicleForLocking;
    // An ability under way may pass to a newly locked target. The old opponent is told before the
    // pointer is overwritten, the new one after.
    if (currentAbility && target && currentAbility->ChangeOpponent(*target)) {
        if (abilityOpponent) abilityOpponent->UnTargetedByOpponentAction.Raise();
        abilityOpponent = target->m_playerCharacter;
        abilityOpponent->TargetedByOpponentAction.Raise();
    }
    // Against the player, fists are raised for a while first: he can press in time and hit first.
    const bool isPlayerInIt = !mVehicleScript->m_isAI || (target && !target->m_isAI);
    // The larger value wins, so coming near never shortens a pause that is still running. With the
    // player involved, at least 0.45 * 0.8 = 0.36 to 0.45 * 1.25 = 0.56 seconds remain.
    m_pauseBeforePunch =
        std::max(m_pauseBeforePunch, (isPlayerInIt ? FistIsUp : FirstPause) * Random::Range(LeastUneven, MostUneven));
    // This is the moment a mid-range ability has been waiting for if the enemy wasn't near when it
    // started.
    if (mCharState == CharacterState::MidRangeAttack && currentAbility) currentAbility->StartMidRangeAction();
    else if (mCharState == CharacterState::Driving) RaiseFists();
    if (mVehicleScript->m_isAI && target && target->m_isAI && mCanPerformAbility) AttackOnOtherAI();
    if (mAI_KickInstance) mAI_KickInstance->OpponentEnteredCloseRange();
    // Tested again here, as AttackOnOtherAI may just have started an ability.
    if (!currentAbility) MeleeRangeEnter.Raise();
}

// The flag is cleared even for a rider who has fallen, but he has no fists to lower and raises no
// event.
void Character::TargetOutOfMeleeRange() {
    mEnemyInRange = false;
    if (mCharState == CharacterState::Ragdoll) return;
    if (mAI_KickInstance) mAI_KickInstance->OpponentExitClosedRange();
    LowerFists();
    if (!currentAbility) MeleeRangeExit.Raise();
}

void Character::CombatMediumRangeEnter() {
    const VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    const Vehicle* target = hub.m_targetedVehicleForLocking;
    // Being in medium range isn't enough: without a possible hit, neither the AI's attempt nor the
    // event follows.
    const bool canHit = hub.CanAbilityHitOnTargetVehicle();
    if (mVehicleScript->m_isAI && target && target->m_isAI && mCanPerformAbility && canHit) AttackOnOtherAI();
    if (mAI_KickInstance) mAI_KickInstance->OpponentEnteredInMidRange();
    if (!currentAbility && canHit) MidRangeEnter.Raise();
}

void Character::CombatMediumRangeExit() {
    if (!currentAbility) MidRangeExit.Raise();
}

// ---- Striking.

bool Character::IsFistUp() const {
    // The limit is the one at which UpdateAutoPunch plays "ready" and PlayPunch accepts a press,
    // so all three have to agree.
    return mCharState == CharacterState::Punch && m_isAutoPunching && m_pauseBeforePunch <= FistIsUp;
}

// A press strikes at once if the fist is up; a press too early has to wait for the automatic punch.
void Character::PlayPunch() {
    // Stored before RaiseFists, which reads it to judge haste.
    m_pressedAt = GetWorld().m_time;
    if (mCharState != CharacterState::Punch || !m_isAutoPunching) return RaiseFists();
    // One press too early spoils the whole pause: pressed at 0.6 seconds left, a second press at
    // 0.4 does nothing, and the punch comes by itself at 0.
    if (m_pauseBeforePunch > FistIsUp) m_isHasty = true;
    else if (!m_isHasty && CanPunch()) StartPunch();
}

bool Character::CanPunch() const {
    return !mFTUEDisablePunching && mEnemyInRange && GetOpponent() && mCanPerformAbility;
}

// Starts automatic punches, as long as the target stays near. Haste is forgotten, unless the button is being hammered.
void Character::RaiseFists() {
    constexpr double Hammering = 0.25;              // seconds between two presses
    if (!CanPunch() || !m_rig->IsResting()) return; // or still busy with the last blow
    // A press that raises the fists itself also falls within this time, so it counts as hasty and
    // waits for the automatic punch.
    m_isHasty = GetWorld().m_time < m_pressedAt + Hammering;
    m_isAutoPunching = true;
    SetCharState(CharacterState::Punch);
}

void Character::UpdateAutoPunch(float seconds) {
    m_pauseBeforePunch -= seconds * mVehicleScript->m_punchSpeed;
    if (mCharState != CharacterState::Punch || !m_isAutoPunching) return;
    if (!GetOpponent()) return LowerFists();
    const bool mayStrike = !CombatTest::Instance || CombatTest::Instance->MayPunchByItself(*this);
    // The fist goes up for the last 0.45 seconds. The test for rest keeps "ready" from being
    // started anew on each update.
    if (m_pauseBeforePunch <= 0 && mayStrike) StartPunch();
    else if (m_pauseBeforePunch <= FistIsUp && m_rig->IsResting()) m_rig->Play("ready", &GetOpponent()->GetRig());
}

// Uses GetOpponent without a check, so callers must have made sure that there is one.
void Character::StartPunch() {
    const FightStyle& style = FindFightStyle(m_rig->m_superstar);
    // The state stays Punch while the flag goes: this pair means a blow is on its way, and
    // LowerFists and IsFistOut tell it from a raised fist by it.
    m_isAutoPunching = m_isHasty = false;
    // Counted from the start of this blow, so the time the blow takes is part of the pause.
    m_pauseBeforePunch = style.pause * Random::Range(LeastUneven, MostUneven);
    m_rig->Play(NextOf(style.punches, m_punch), &GetOpponent()->GetRig());
    SetAnimationSpeed(mVehicleScript->m_punchSpeed);
    PunchStarted.Raise();
}

// A blow that is on its way already may still land.
void Character::LowerFists() {
    // The flag is only touched in the Punch state. If it is already false, a blow is under way and
    // is left to finish.
    if (mCharState != CharacterState::Punch || !std::exchange(m_isAutoPunching, false)) return;
    m_rig->Rest();
    SetCharState(CharacterState::Driving);
}

void Character::PlayKick() {
    // A kick may break off a raised fist or a punch, but not an ability, a reaction or another
    // kick.
    const bool canKick = mCharState == CharacterState::Driving || mCharState == CharacterState::Punch;
    if (!canKick || mKickInCoolDown) return;
    m_isAutoPunching = false;
    SetAnimationSpeed(mVehicleScript->m_kickSpeed);
    SetCharState(CharacterState::Kick);
    // Beyond medium range he kicks at nobody: the rig gets no foe, and Land then finds no victim.
    Character* opponent = mVehicleScript->VEHICLE_UPDATER->m_isInMediumAttackRange ? GetOpponent() : nullptr;
    m_rig->m_emptySide = IsTargetOnRightSide() ? 1.0f : -1.0f;
    m_rig->Play(NextOf(FindFightStyle(m_rig->m_superstar).kicks, m_kick), opponent ? &opponent->GetRig() : nullptr);
    KickStarted.Raise();
    // Kicks into the air use up the cooldown as well.
    mKickInCoolDown = true;
}

// A punch already on its way still lands; only further ones are held back by CanPunch.
void Character::StopAutoPunch() {
    mFTUEDisablePunching = true;
    LowerFists();
}

// Acts as if the target had just come near. Call it only while that is so, since
// TargetInMeleeRange sets mEnemyInRange without measuring.
void Character::StartAutoPunch() {
    mFTUEDisablePunching = false;
    TargetInMeleeRange();
}

// ---- Landing.

void Character::Land(const FightMove& move, Vec3 place) {
    // The victim is whoever the move was played against, which need not be the target locked by
    // now. Someone already falling can't be hit again.
    auto* victim = m_rig->m_foe ? m_rig->m_foe->GetObject().Get<Character>() : nullptr;
    if (!victim || victim->mCharState == CharacterState::Ragdoll) return;
    ShowBlow(move, *victim, place);
    // The state tells what has landed. Abilities and counters leave here and see to their own
    // effects; only punches and kicks go on to the push, the damage and the reaction below.
    if (mCharState == CharacterState::LongRangeAttack) return currentAbility->StartReactionOnOpponent();
    if (mCharState == CharacterState::Attack && currentAbility) return StartReaction();
    if (mCharState == CharacterState::Attack) return StartRagdollReaction(); // a counter
    // Must be set before the damage is dealt: a blow that knocks him out leads to ComeOff, which
    // takes its throw from m_push.
    victim->m_push = AwayFrom(victim->GetVehicle(), *mVehicleScript) * ThrownAside + Vec3(0, ThrownUp, 0);
    if (mCharState == CharacterState::Punch) ForearmEnetred(*victim);
    else if (mCharState == CharacterState::Kick) LegEntered(*victim);
    else return;
    victim->m_push = Vec3(0); // only for a fall by this blow
    victim->React(move, *this);
}

void Character::ShowBlow(const FightMove& move, Character& victim, Vec3 place) {
    const VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    // The star is shown only near the main player. A shake of 0.25 gives it a size of 0.5 + 0.25 *
    // 2 = 1.
    if (hub.m_isInRangeOfMainPlayer && !hub.m_allVehicleManager.m_disableParticleSystem)
        ShowHit(victim.GetVehicle().GetObject(), place, 0.5f + move.shake * 2);
    ShakeCamera(move.shake);
    // Both are held equally long, so attacker and victim stay in step.
    m_rig->Hold(move.stop);
    victim.m_rig->Hold(move.stop);
}

// A further blow of an ability that has already hit.
void Character::Beat(const FightMove& move) {
    Character* victim = abilityOpponent;
    // Shows and sounds the blow but deals no damage. It is skipped once the victim has left his
    // reaction, for example by falling.
    if (!currentAbility || !victim || victim->mCharState != CharacterState::InAttack) return;
    ShowBlow(move, *victim, victim->m_rig->FindMark("Head"));
    SoundController& sounds = *SoundController::pInstance();
    sounds.m_SoundHelper.PlayOneShotSFX(sounds.m_commonAudioEvents.Punch, &GetObject());
}

// A rider who misses stumbles after his fist.
void Character::Miss(const FightMove&) {
    // A punch or kick without a foe reaches the last branch, where StartReaction returns at once
    // because the state is not Attack.
    const bool isBlow = mCharState == CharacterState::Punch || mCharState == CharacterState::Kick;
    if (isBlow && m_rig->m_foe) m_rig->Play("stagger", m_rig->m_foe);
    else if (mCharState == CharacterState::LongRangeAttack) currentAbility->StartReactionOnOpponent();
    else if (mCharState == CharacterState::Attack && !currentAbility) StartRagdollReaction(); // a counter
    else StartReaction(); // an ability only needs its target near, no contact
}

// Fills in what is known of the dealer. The damage is left to the caller, who hands this record to
// the calculation first.
RPGStats Character::MakeRecord(Damage_Type type) {
    RPGStats record;
    record.dealerPlayer = this;
    record.isAnyPlayer = !mVehicleScript->m_isAI;
    record.dealerName = mVehicleScript->m_playerName;
    record.dealerClass = characterClass;
    record.damageType = type;
    record.armourPenetration = static_cast<float>(mVehicleScript->m_armourPenetration);
    return record;
}

// The damage is worked out from the dealer's side and taken on the victim's. Counters, director
// and event follow, so listeners of PunchHitSuccessful find the hit already counted.
void Character::ForearmEnetred(Character& victim) {
    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    hub.BikePunchPressed(&victim.GetVehicle());
    RPGStats record = MakeRecord(Damage_Type::Punch);
    record.damageGivenByDealer = hub.m_vehicleHealth->GetPunchDamage(record);
    victim.TakePunch(record);
    ++hub.m_punchHitCount;
    VehicleCombatManager& director = *hub.m_allVehicleManager.m_vehicleCombatManager;
    director.PlayerTakenPunchOrKick(victim.GetVehicle());
    director.PlayerPerformedPunchOrKick(*mVehicleScript);
    PunchHitSuccessful.Raise();
    if (CombatTest* test = CombatTest::Instance; test && test->pauseAfterEveryPunch && record.isAnyPlayer)
        test->m_onPause.Raise();
}

void Character::LegEntered(Character& victim) {
    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    hub.BikeKickPressed(&victim.GetVehicle(), sideKickMovementTimer, sideKickSlowdownSpeed, sideKickSpeedSlowdownTimer);
    RPGStats record = MakeRecord(Damage_Type::Kick);
    record.damageGivenByDealer = hub.m_vehicleHealth->GetKickDamage(record);
    victim.TakeKick(*this, record);
    ++hub.m_kickHitCount;
    // Both sides note the race time of a kick: the dealer here, the victim in TakeKick.
    hub.m_kickHitTime.push_back(hub.m_allVehicleManager.m_raceTimer);
    VehicleCombatManager& director = *hub.m_allVehicleManager.m_vehicleCombatManager;
    director.PlayerTakenPunchOrKick(victim.GetVehicle());
    director.PlayerPerformedPunchOrKick(*mVehicleScript);
    KickHitSuccessful.Raise();
    if (CombatTest* test = CombatTest::Instance; test && test->pauseAfterEveryKick && record.isAnyPlayer)
        test->m_onPause.Raise();
}

// Unlike a kick, a punch leaves the victim's ability running.
void Character::TakePunch(RPGStats& tRPGStatObj) {
    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    hub.m_vehicleHealth->TakeDamage(tRPGStatObj);
    PunchTaken.Raise();
    ++hub.m_punchTakenCount;
    SoundController& sounds = *SoundController::pInstance();
    sounds.m_SoundHelper.PlayOneShotSFX(sounds.m_commonAudioEvents.Punch, &GetObject());
}

void Character::TakeKick(Character& aOppChar, RPGStats& tRPGStatObj) {
    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    // Ends the mode started by EnableFTUEAbilityForAI, so PauseAnimator no longer freezes this
    // rider.
    mFTUEAIAbilityMode = false;
    hub.m_vehicleHealth->TakeDamage(tRPGStatObj);
    hub.m_kickTakenTime.push_back(hub.m_allVehicleManager.m_raceTimer);
    KickTaken.Raise();
    SoundController& sounds = *SoundController::pInstance();
    sounds.m_SoundHelper.PlayOneShotSFX(sounds.m_commonAudioEvents.Kick, &GetObject());
    if (mCharState == CharacterState::Ragdoll) return; // knocked out by this kick
    // Only a kick from the very rider his ability is aimed at can break it off, and CancelMove may
    // still refuse.
    if (!currentAbility || abilityOpponent != &aOppChar || !currentAbility->CancelMove()) return;
    // This state lets React through, although the ability may still be set as current.
    SetCharState(CharacterState::MoveCancelled);
    LetGoOfOpponent();
}

// True from the start of the punch until its hit time; after that a blow can make him reel again.
bool Character::IsFistOut() const {
    const FightMove* own = m_rig->GetMove();
    return mCharState == CharacterState::Punch && !m_isAutoPunching && own && m_rig->GetTime() < own->hitTime;
}

// Blows don't interrupt an ability. Of two punches at the same time both hit, or quick riders would never let a strong
// one strike; a kick interrupts any punch.
void Character::React(const FightMove& blow, Character& dealer) {
    if (dealer.mCharState == CharacterState::Punch && IsFistOut()) return;
    const bool isFree = mCanPerformAbility && !currentAbility;
    if (!isFree && mCharState != CharacterState::MoveCancelled) return;
    m_isAutoPunching = false;
    // Being hit sets back his own next punch, by 0.9 * 0.8 = 0.72 to 0.9 * 1.25 = 1.125 seconds.
    m_pauseBeforePunch = PauseAfterHit * Random::Range(LeastUneven, MostUneven);
    SetAnimationSpeed(1);
    m_rig->Play(blow.reaction, dealer.m_rig);
    const Vec3 away = AwayFrom(*mVehicleScript, dealer.GetVehicle());
    mVehicleScript->VEHICLE_UPDATER->m_vehicleRigidbody->AddForce(away * blow.shove, Push::VelocityChange);
    // The bike leans the way it is shoved: positive to its right, negative to its left.
    GetObject().GetInParents<BikeSway>()->Push(glm::dot(away, mVehicleScript->GetPose().Right()) * blow.shove);
}

} // namespace Vask_Combat
