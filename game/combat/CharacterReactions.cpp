// Abilities that land, falls, and the way back to driving.
#include "Character.h"
#include "CombatAIKick.h"
#include "CombatTest.h"
#include "RPGStats.h"
#include "VehicleHealth.h"
#include "body/ReactionData.h"
#include "body/RiderRagdoll.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/physics/Body.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Vask_Combat {

namespace {

constexpr float bikeAutocontrolToPlayerTime = 1; // seconds after a reset
constexpr float KnockedOutUp = 3;                // metres a second, when no blow throws it
const Vec3 Tumble{5, 2, 4};                      // radians a second: forward, about, away from the blow

} // namespace

// ---- Abilities.

void Character::StartReaction() {
    if (!mCanCallReactionOnOpponent || mCharState != CharacterState::Attack || !currentAbility) return;
    BaseAttack& ability = *currentAbility;
    if (!HasOpponentBeside() && ability.abilityState != AbilityState::Action) {
        ability.CancelMove();
        return;
    }
    Vehicle* target = mVehicleScript->VEHICLE_UPDATER->m_targetedVehicleForLocking;
    if (target && ability.ReturnTargetCharScript() != target->m_playerCharacter && ability.ChangeOpponent(*target))
        abilityOpponent = ability.ReturnTargetCharScript();
    if (!abilityOpponent || !abilityOpponent->CanGetAttackedByAnotherPlayer()) {
        ability.CancelMove();
        return;
    }
    ability.StartReactionOnOpponent();
    OnAbilityExecuted.Raise(&ability);
}

// Wider than the melee range: an ability under way goes on when a touch breaks the lock, or a bike drifts a little.
bool Character::HasOpponentBeside() const {
    if (mEnemyInRange || !abilityOpponent) return mEnemyInRange;
    return mVehicleScript->SquareDistanceTo(abilityOpponent->GetVehicle()) <
           mVehicleScript->VEHICLE_UPDATER->m_allVehicleManager.m_lockBoundDistance;
}

bool Character::CanGetAttackedByAnotherPlayer() const {
    const bool isActing = currentAbility && currentAbility->abilityState == AbilityState::Action;
    return mCharState != CharacterState::InAttack && mCharState != CharacterState::Ragdoll && !isActing &&
           !mbikeDetached && !mVehicleScript->VEHICLE_UPDATER->m_hasEliminatedFromRace;
}

bool Character::IsBoarded() const {
    return std::ranges::any_of(mVehicleScript->VEHICLE_UPDATER->m_allVehicleManager.m_allVehicles,
                               [this](const auto& bike) { return bike->m_playerCharacter->m_rig->IsOn(*m_rig); });
}

// A target that stands still, or is far ahead by now, would take him too far from his own bike.
bool Character::IsWithinLeap() const {
    constexpr float Farthest = 50, Away = 1; // metres; seconds until he leaps home
    const auto speedOf = [](const Vehicle& bike) {
        return glm::length(bike.VEHICLE_UPDATER->m_vehicleRigidbody->GetVelocity());
    };
    if (!abilityOpponent) return false;
    const Vehicle& target = abilityOpponent->GetVehicle();
    return glm::distance(target.GetPosition(), mVehicleScript->GetPosition()) +
               std::abs(speedOf(target) - speedOf(*mVehicleScript)) * Away <
           Farthest;
}

// Whoever is leapt at stays where he is, or he would carry the other one along.
void Character::AttachAndOffset(float seconds) {
    if (!currentAbility) return;
    const bool isInReach = mCharState == CharacterState::LongRangeAttack ? IsWithinLeap() : HasOpponentBeside();
    if (isInReach && abilityOpponent && abilityOpponent->CanGetAttackedByAnotherPlayer() && !IsBoarded())
        currentAbility->AttachAndOffsetPlayer(seconds);
    else currentAbility->CancelMove();
}

// The rider leaps to the target's bike, or back to its own.
void Character::Travel(bool isToFoe, float seconds) {
    if (isToFoe) AttachAndOffset(seconds);
    else if (mCharState == CharacterState::InAttack) m_rig->MoveTo(nullptr, seconds);
    else DetachAndChangeParent(seconds);
}

void Character::StartReactionTo(Character& dealer, const ReactionData& aReactionData) {
    if (CombatTest* test = CombatTest::Watching(*this); test && currentAbility) test->StopTimer();
    if (currentAbility) currentAbility->Drop();
    if (mAI_KickInstance) mAI_KickInstance->CancelKick();
    m_isAutoPunching = false;
    abilityOpponent = &dealer;
    SetCharState(CharacterState::InAttack);
    SetCurrentMove(aReactionData.currentMoveIKData);
    SetAnimationSpeed(1);
    m_rig->Play(aReactionData.reactionTriggerStr, &dealer.GetRig());
}

void Character::StartAbilityReactionByReactionData(const RPGStats& aRPGVals, const ReactionData& aReactionData,
                                                   float aAnimationSpeed) {
    StartReactionTo(*aRPGVals.dealerPlayer, aReactionData);
    SetAnimationSpeed(aAnimationSpeed);
    mIncomingAbilityStats = std::make_unique<RPGStats>(aRPGVals);
    AbilityTaken.Raise();
}

// Even if the fist doesn't touch him. mIncomingAttack may be a third rider's by now.
void Character::StartRagdollReaction() {
    RiderRig* foe = m_rig->m_foe;
    BaseAttack* countered = foe ? foe->GetObject().Get<Character>()->currentAbility.Get() : nullptr;
    if (!countered || countered->ReturnTargetCharScript() != this || !countered->IsBeingReversed()) return;
    if (const FightMove* counter = m_rig->GetMove()) foe->Play(counter->reaction, m_rig);
    countered->StartReversalRagdollReaction();
}

void Character::LongRangeRagdollTime() {
    if (mCharState == CharacterState::LongRangeAttack && currentAbility) currentAbility->FallBothPlayers();
}

void Character::DetachAndChangeParent(float seconds) {
    LetGoOfOpponent();
    if (currentAbility) currentAbility->GetPlayerBackToBike(seconds);
    else m_rig->MoveTo(nullptr, seconds);
}

void Character::Unparent() { GetObject().SetParent(nullptr); }

void Character::LetGoOfOpponent() {
    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    if (std::exchange(mEnableOpponentBikeCalled, false) && hub.m_isControllingTargetVehicle)
        hub.DisableControllOpponentVehicle(); // else another rider may be leading this bike
}

// The operations that moves can call by name.
void Character::Call(const std::string& operation, float value) {
    static const std::pair<const char*, void (Character::*)()> operations[] = {
        {"StartReaction", &Character::StartReaction},
        {"StartRagdollReaction", &Character::StartRagdollReaction},
        {"LongRangeRagdollTime", &Character::LongRangeRagdollTime},
        {"EnableRagdoll", &Character::EnableRagdoll},
        {"BikeFall", &Character::BikeFall},
        {"Unparent", &Character::Unparent},
    };
    if (operation == "ShakeCamera") return ShakeCamera(value);
    for (const auto& [name, method] : operations)
        if (operation == name) return (this->*method)();
    LogOnce("A move calls " + operation + ", which riders don't know");
}

// ---- Falling off.

void Character::ThrowVictim(const FightMove& move) {
    Character* victim = abilityOpponent;
    if (!victim || victim->mCharState != CharacterState::InAttack || victim->abilityOpponent != this) return;
    const Pose heading = mVehicleScript->GetPose();
    const float side =
        glm::dot(heading.Right(), victim->GetVehicle().GetPosition() - heading.position) >= 0 ? 1.0f : -1.0f;
    victim->m_push = heading.rotation * (move.thrown * Vec3(side, 1, 1));
    if (mCharState == CharacterState::LongRangeAttack) LongRangeRagdollTime();
    else victim->EnableRagdoll();
}

void Character::EnableRagdoll() {
    const bool isThrown = mCharState == CharacterState::InAttack || mCharState == CharacterState::LongRangeAttack;
    if (!isThrown && mVehicleScript->VEHICLE_UPDATER->m_vehicleHealth->m_health > 0) return;
    ComeOff();
}

void Character::EnableRagdollForCrash() {
    if (mCharState != CharacterState::InAttack && mCharState != CharacterState::LongRangeAttack) ComeOff();
}

void Character::ComeOff() {
    if (mCharState == CharacterState::Ragdoll) return;
    CombatTest* test = CombatTest::Instance;
    if (CombatTest::Watching(*this)) test->StopTimer();
    if (currentAbility && currentAbility->abilityState == AbilityState::Action)
        if (Character* victim = currentAbility->ReturnTargetCharScript()) victim->EnableRagdoll();
    if (currentAbility) currentAbility->Drop();
    SetCharState(CharacterState::Ragdoll);
    m_isAutoPunching = false;
    const Vec3 push = std::exchange(m_push, Vec3(0));
    const Pose heading = mVehicleScript->GetPose();
    const float side = glm::dot(heading.Right(), push) >= 0 ? 1.0f : -1.0f;
    characterRagdoll->EnableRagdoll(push == Vec3(0) ? Vec3(0, KnockedOutUp, 0) : push,
                                    heading.rotation * (Tumble * Vec3(1, 1, -side)));

    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    if (const auto hit = std::move(mIncomingAbilityStats)) {
        hub.m_vehicleHealth->TakeDamage(*hit);
        if (test && test->pauseAfterEveryAbility && hit->isAnyPlayer) test->m_onPause.Raise();
    }
    // A rider who still leads this bike would keep it upright.
    if (Vehicle* holder = hub.m_controlledByVehicleForLocking) holder->m_playerCharacter->LetGoOfOpponent();
    LetGoOfOpponent();
    if (mVehicleScript->m_vehicleCurrentState != VEHICLE_STATE::eFALL) hub.BikeFall();
    hub.m_bikeFallTimerEnable = true; // which the fall has cleared
}

void Character::BikeFall() {
    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    hub.BikeFall();
    mbikeDetached = true;
    if (mCharState == CharacterState::Ragdoll) hub.m_bikeFallTimerEnable = true;
}

// ---- Back to driving.

// Its bike stops. Whoever falls takes nobody along.
void Character::GetOthersOff() {
    if (mCharState == CharacterState::Ragdoll) return;
    for (const auto& bike : mVehicleScript->VEHICLE_UPDATER->m_allVehicleManager.m_allVehicles) {
        Character& other = *bike->m_playerCharacter;
        if (other.m_rig->IsOn(*m_rig) && other.currentAbility) other.currentAbility->GiveUp();
    }
}

// Whoever sits on this rider's bike, or is about to leap there, doesn't come along to where it is put back.
void Character::SendOthersHome() {
    for (const auto& bike : mVehicleScript->VEHICLE_UPDATER->m_allVehicleManager.m_allVehicles) {
        Character& other = *bike->m_playerCharacter;
        if (other.m_rig->IsOn(*m_rig)) other.ResetCharacter();
        else if (other.mCharState == CharacterState::LongRangeAttack && other.abilityOpponent == this)
            other.currentAbility->CancelMove();
    }
}

void Character::DisableRagdoll() {
    SendOthersHome();
    const bool hasFallen = mCharState == CharacterState::Ragdoll;
    SetCharState(CharacterState::Driving);
    ResetCharacter();
    if (hasFallen) m_rig->Play("mount", nullptr); // drops in from above instead of walking back
    CharacterRespawn.Raise();
}

void Character::BackToInitialPos(bool aDisableAutoControl) {
    m_rig->MoveTo(nullptr, 0);
    if (aDisableAutoControl) mVehicleScript->VEHICLE_UPDATER->m_abilityAutoControllPlayer = false;
}

void Character::GoOnAfterMove() {
    if (mCharState == CharacterState::InAttack) ResetCharacter(); // the reaction has not thrown it off
    else ResetIKToNormal();
}

void Character::ResetIKToNormal() {
    if (mCharState == CharacterState::InAttack || mCharState == CharacterState::Reversal) return;
    if (currentAbility && currentAbility->abilityState == AbilityState::Action) OnAbilityComplete.Raise();
    ResetCharacter();
}

void Character::ResetCharacter() {
    VehicleUpdater& hub = *mVehicleScript->VEHICLE_UPDATER;
    characterRagdoll->DisableRagdoll();
    m_rig->MoveTo(nullptr, 0);
    SetAnimationSpeed(1);
    m_rig->m_animator->Rebind();
    SetCurrentMove({});
    if (m_autoControlSeconds <= 0) m_autoControlSeconds = bikeAutocontrolToPlayerTime; // each move's end comes here
    mIncomingAbilityStats = nullptr;
    if (currentAbility) currentAbility->Drop();
    currentAbility = nullptr; // mIncomingAttack stays, and may still hit
    abilityOpponent = nullptr;
    mbikeDetached = m_isAutoPunching = false;
    hub.m_vehicleHealth->ResetCharacterHealth();
    mEnemyInRange = false;
    SetCharState(CharacterState::Driving);
    hub.TriggerEventAfterCombatIdle(); // to fight on if the target is still near
    CharacterReset.Raise();
    LetGoOfOpponent();
}

} // namespace Vask_Combat
