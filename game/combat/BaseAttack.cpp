/*
 * Runs one ability of a rider from its start until it lets go of the target. StartAbility begins
 * the preparation, and OnFrame then moves the phase clock, settles a counter, plays due sounds and
 * leaves the rest to Advance. The kinds of attack use the helpers here to open a counter, hold the
 * target's bike and strike. Drop ends the ability quietly, while GiveUp also brings the rider
 * home. The target points back through mIncomingAttack, and that link must be undone whenever the
 * ability ends or changes its target.
 */
#include "BaseAttack.h"

#include "Character.h"
#include "CombatTest.h"
#include "RPGStats.h"
#include "abilities/AbilityRecord.h"
#include "abilities/IndependentAttack.h"
#include "abilities/LongRangeAttack.h"
#include "abilities/MeleeAttack.h"
#include "abilities/MidRangeAttack.h"
#include "abilities/OffsetFile.h"
#include "body/ReactionData.h"
#include "body/RiderRig.h"
#include "engine/core/World.h"
#include "game/audio/SoundController.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

namespace Vask_Combat {

namespace {

// For a hit at 1.0 seconds, the decision falls once the clock has passed 0.85.
constexpr float BeforeHit = 0.15f;   // seconds before a hit in which it is too late to counter
constexpr float offsetInTime = 0.3f; // seconds to pull a target over
constexpr float LeapHeight = 0.55f;  // metres
constexpr float LeapHome = 0.3f;     // seconds, of a rider who gives up on his foe's bike

BaseAttack& Add(Object& object, AbilityBasicTypes kind) {
    switch (kind) {
    case AbilityBasicTypes::Mid_Range: return object.Add<MidRangeAttack>();
    case AbilityBasicTypes::Long_Range: return object.Add<LongRangeAttack>();
    case AbilityBasicTypes::Independent: return object.Add<IndependentAttack>();
    // Every kind not named above becomes a melee attack.
    default: return object.Add<MeleeAttack>();
    }
}

} // namespace

// ---- Set-up.

BaseAttack& BaseAttack::Make(Character& rider, const std::string& id, const AbilityRecord& record) {
    BaseAttack& ability = Add(rider.GetWorld().NewObject(id, &rider.GetObject()), record.kind);
    ability.mPlayerCharScript = &rider;
    ability.abilityID = id;
    ability.abilityType = record.kind;
    // Only the address is kept, so the record must outlive the ability.
    ability.m_record = &record;
    ability.m_move = FightMoves::Get().Find(record.move);
    // A missing move stops the set-up here, because later steps read its hit time and reaction
    // without a check.
    if (!ability.m_move) throw std::runtime_error("the ability " + id + " wants the move " + record.move);
    ability.offsetValues = OffsetFile::Get().Find(rider.GetRig().m_superstar, id);
    return ability;
}

void BaseAttack::InitializeAbility(const SO_AbilityPropertyData& aAbilityData) {
    abilityDamagePercent = aAbilityData.m_abilityDamage;
    abilityName = aAbilityData.m_abilityDisplayName;
}

float BaseAttack::GetAbilityDamage() const {
    // At 10 percent, a vehicle with a damage of 250 deals 25.
    return abilityDamagePercent / 100 * static_cast<float>(mPlayerCharScript->GetVehicle().m_damage);
}

// ---- Phases.

void BaseAttack::StartAbility(Vehicle* aTargetVehicle) {
    // A null target is allowed; code that needs one checks for it or must be called only with one.
    mTargetCharScript = aTargetVehicle ? aTargetVehicle->m_playerCharacter.Get() : nullptr;
    // A counter left over from the last use would otherwise be played against the new target.
    mReversalInvoked = m_isReversalOpen = false;
    BeginPhase(AbilityState::Prep);
    const bool isTimed = abilityType == AbilityBasicTypes::Melee || abilityType == AbilityBasicTypes::Mid_Range;
    if (CombatTest* test = CombatTest::Watching(*mPlayerCharScript); test && isTimed) test->AbilityStarted(*this);
}

void BaseAttack::BeginPhase(AbilityState state) {
    abilityState = state;
    // Hit times are measured from here, and both sound lists start again from their first entry.
    mPhaseTime = 0;
    mNextSoundToPlay = m_nextReactionSound = 0;
}

void BaseAttack::Play(const std::string& move) {
    mPlayerCharScript->GetRig().Play(move, mTargetCharScript ? &mTargetCharScript->GetRig() : nullptr);
}

void BaseAttack::OnFrame() {
    const AllVehicleManager& race = mPlayerCharScript->GetVehicle().VEHICLE_UPDATER->m_allVehicleManager;
    // During a pause the clock stands still, so the ability resumes at the same point.
    if (abilityState == AbilityState::Idle || race.m_isPaused || mPlayerCharScript->mFTUEAIAbilityMode) return;
    // A third rider may throw off whoever is countering this move. Then it ends, or its rider would play it to nobody.
    if (mReversalInvoked && !IsBeingReversed() && mPlayerCharScript->GetRig().GetMove() == m_move) {
        GiveUp();
        return;
    }
    mPhaseTime += GetWorld().m_frameSeconds;
    // Settled before Advance, so that a counter can take effect before the hit is carried out. The
    // window closes inside the call, so it runs once for each opening.
    if (m_isReversalOpen && mPhaseTime > m_move->hitTime - BeforeHit) PlayReversalOnOpponent();
    PlayAudio();
    Advance();
}

void BaseAttack::Drop() {
    // With Idle set first, IsBeingReversed already says no while the target is being released.
    abilityState = AbilityState::Idle;
    LetTargetGo();
}

void BaseAttack::ChangeTarget(Vehicle& target) {
    LetTargetGo();
    mTargetCharScript = target.m_playerCharacter;
    // Play gave the rig its foe when the move began, so a change during the move has to be passed
    // on here.
    mPlayerCharScript->GetRig().m_foe = &mTargetCharScript->GetRig();
}

// The target is no longer under attack.
void BaseAttack::LetTargetGo() {
    m_isReversalOpen = false;
    mPlayerCharScript->LetGoOfOpponent();
    Character* target = mTargetCharScript;
    // If another rider's attack has since taken this place, its claim and its counter button are
    // left alone.
    if (!target || target->mIncomingAttack != this) return;
    target->mIncomingAttack = nullptr;
    target->DisableReversalButton();
    if (target->GetCharState() == Character::CharacterState::Reversal) target->ResetCharacter();
}

bool BaseAttack::HasJustGivenUp() const {
    constexpr double Sulks = 6; // seconds
    // After giving up at second 20 this holds until second 26.
    return GetWorld().m_time < m_gaveUpAt + Sulks;
}

// Lets the target go first, then returns the rider and hands back control of the vehicle before
// the closing move plays. The result is true in every case.
bool BaseAttack::GiveUp() {
    m_gaveUpAt = GetWorld().m_time;
    if (CombatTest* test = CombatTest::Watching(*mPlayerCharScript)) test->StopTimer();
    Drop();
    if (mPlayerCharScript->mbikeDetached) GetPlayerBackToBike(LeapHome);
    mPlayerCharScript->GetVehicle().VEHICLE_UPDATER->m_abilityAutoControllPlayer = false;
    Play("giveUp");
    return true;
}

void BaseAttack::GetPlayerBackToBike(float seconds) {
    mPlayerCharScript->GetRig().MoveTo(nullptr, seconds, LeapHeight);
}

// ---- Counters.

void BaseAttack::OpenReversal() {
    // Needs a target. From now on OnFrame watches the clock for the moment when the window closes.
    m_isReversalOpen = true;
    if (abilityType == AbilityBasicTypes::Long_Range) mTargetCharScript->OpponentStartedRangeAbility(*this);
    else mTargetCharScript->OpponentStartedAbility(*this);
}

// Only notes the counter, and only in the phase that the caller expects. It is played later by
// PlayReversalOnOpponent, shortly before the hit.
bool BaseAttack::AcceptReversal(AbilityState phase) {
    if (abilityState != phase || !CanBeReversed()) return false;
    mReversalInvoked = true;
    return true;
}

bool BaseAttack::IsBeingReversed() const {
    if (abilityState == AbilityState::Idle || !mReversalInvoked || !mTargetCharScript) return false;
    const Character::CharacterState state = mTargetCharScript->GetCharState();
    // Attack counts as well as Reversal, so a target that fights back in either state is still
    // seen as countering.
    return state == Character::CharacterState::Reversal || state == Character::CharacterState::Attack;
}

void BaseAttack::PlayReversalOnOpponent() {
    // Closes the window even without a target, or the same frame check would succeed again and
    // again.
    m_isReversalOpen = false;
    if (!mTargetCharScript) return;
    mTargetCharScript->DisableReversalButton();
    if (mReversalInvoked) mTargetCharScript->StartReversalAction(m_record->counter, *mPlayerCharScript);
}

// ---- It hits.

Vec3 BaseAttack::GetOffset() const {
    // The offsets are written for a target on the right. For one on the left only the sideways
    // part is mirrored: 0.5 becomes -0.5, while height and length stay.
    const float side = mPlayerCharScript->IsTargetOnRightSide() ? 1.0f : -1.0f;
    return FindOffset(offsetValues, mTargetCharScript->characterSize).offset * Vec3(side, 1, 1);
}

void BaseAttack::LeadTargetBike() {
    VehicleUpdater& hub = *mPlayerCharScript->GetVehicle().VEHICLE_UPDATER;
    Vehicle& target = mTargetCharScript->GetVehicle();
    // A lock on the same vehicle is kept. A lock on another is broken before the new one is set.
    if (hub.m_targetedVehicleForLocking != &target) {
        if (hub.m_targetedVehicleForLocking) hub.BreakLocking();
        hub.SetTargetVehicle(target);
    }
    hub.EnableControllOpponentVehicle(FindOffset(offsetValues, mTargetCharScript->characterSize).bikeOffset);
    mPlayerCharScript->mEnableOpponentBikeCalled = true;
}

// For the player's abilities only: a bend or a boost would part the bikes, and he would not know why he missed.
void BaseAttack::KeepOpponentBeside() {
    if (!mPlayerCharScript->GetVehicle().m_isAI && mPlayerCharScript->mEnemyInRange && mTargetCharScript &&
        mTargetCharScript->CanGetAttackedByAnotherPlayer())
        LeadTargetBike();
}

void BaseAttack::HoldTargetBike() {
    LeadTargetBike();
    // Set directly and not through BeginPhase, so the phase clock and the places in the sound
    // lists carry on.
    abilityState = AbilityState::Action;
    if (CombatTest* test = CombatTest::Watching(*mPlayerCharScript)) test->StopTimer();
}

// Needs a target. The damage is worked out at this moment from the vehicle's present value.
void BaseAttack::StrikeTarget() {
    Character &owner = *mPlayerCharScript, &target = *mTargetCharScript;
    owner.AbilityActionStarted.Raise();
    target.StartAbilityReactionByReactionData(
        owner.CreateRPGStatObjForAbility(GetAbilityDamage(), Damage_Type::Ability, abilityID), {m_move->reaction}, 1);
    // Only a move that takes hold pulls the target over, to the offset for its size and side.
    if (m_move->takesHold) target.GetRig().MoveTo(&owner.GetRig(), offsetInTime, 0, GetOffset());
    owner.NotifyDirectorOfAbilityHit();
}

// ---- Sounds.

void BaseAttack::PlayAudio() {
    const AbilitySoundProfile* profile = AbilityFile::Get().sounds.Find(m_record->sounds);
    if (!profile) return;
    PlayAudio(profile->mActionStateData, mNextSoundToPlay, *mPlayerCharScript, m_move->name);
    // The target's sounds follow its own reaction and have their own place in the list.
    if (mTargetCharScript) PlayAudio(profile->reactionData, m_nextReactionSound, *mTargetCharScript, m_move->reaction);
}

void BaseAttack::PlayAudio(const std::vector<AudioFrameData>& sounds, std::size_t& next, const Character& rider,
                           const std::string& move) {
    const FightMove* playing = rider.GetRig().GetMove();
    // Times are shares of the move's length: 0.25 in a move of 2 seconds is due from 0.5 seconds
    // on. At most one sound of a list starts per frame, and a late entry holds up those behind it,
    // so the list must be in order of time.
    if (next >= sounds.size() || !playing || playing->name != move ||
        rider.GetRig().GetTime() / playing->seconds < sounds[next].targetTime)
        return;
    // The place moves on even if the entry yields no sound, so that an empty one does not block
    // the rest.
    const AudioProperty* audio = sounds[next++].GetAudioToPlay();
    if (!audio) return;
    SoundHelper& helper = SoundController::pInstance()->m_SoundHelper;
    if (audio->m_IsVo) helper.PlayVoiceOver(audio->_DefaultEventName, false);
    else helper.PlayOneShotSFX(audio->_DefaultEventName, &rider.GetObject());
}

} // namespace Vask_Combat
