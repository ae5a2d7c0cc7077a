// The rider's special moves: starting them, countering them, and the effects of their hits.
#include "Character.h"
#include "CombatAIKick.h"
#include "CombatTest.h"
#include "HypeController.h"
#include "RPGStats.h"
#include "VehicleHealth.h"
#include "abilities/AbilityRecord.h"
#include "abilities/WeaponHandler.h"
#include "body/RiderRig.h"
#include "game/audio/SoundController.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/MySuperStar.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"
#include "game/vehicles/ai/AI.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/VehicleCombatManager.h"

#include <algorithm>
#include <stdexcept>

using namespace engine;

namespace Vask_Combat {

namespace {
// The path is followed with no null checks, so the bike must already have its updater and the race
// its combat manager.
VehicleCombatManager& DirectorOf(const Character& rider) {
    return *rider.GetVehicle().VEHICLE_UPDATER->m_allVehicleManager.m_vehicleCombatManager;
}
} // namespace

// ---- Set-up.

// In the order of the bike's ability records: HypeController pairs them by index.
void Character::MakeAbilities(const std::vector<std::string>& ids) {
    // This may be null, shorter than ids or have gaps; an ability without an entry here doesn't
    // get InitializeAbility called.
    const auto& records = mVehicleScript->m_currentAbilityProperties;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const AbilityRecord* record = AbilityFile::Get().Find(m_rig->m_superstar, ids[i]);
        // An unknown id throws instead of being passed over: a gap would shift every later ability
        // to the wrong index.
        if (!record) throw std::runtime_error(m_rig->m_superstar + " does not know how to do " + ids[i]);
        abilities.emplace_back(&BaseAttack::Make(*this, ids[i], *record));
        const ItemPicture known = AssetDataManager::GetAbilityIcon(m_rig->m_superstar, ids[i]); // from the roster
        // An empty icon leaves the ability the picture it already has.
        if (!known.icon.empty()) abilities.back()->abilityImage = known.icon;
        if (records && i < records->m_ability.size() && records->m_ability[i])
            abilities.back()->InitializeAbility(*records->m_ability[i]);
    }
    // Made after the loop, because it needs the whole list to pair with the records.
    m_hypeManager = std::make_unique<HypeController>(*this);
    AbilityActionStarted.Add(this, &Character::ReportAbilityStart);
}

void Character::ReportAbilityStart() {
    SoundController& sounds = *SoundController::pInstance();
    sounds.m_SoundHelper.PlayOneShotSFX(sounds.m_commonAudioEvents.AbilityUsed, &GetObject());
}

// ---- Starting one.

bool Character::StartAbility(int aAbilityIndex) {
    // Tested while still signed: -1 would turn into a huge index in the cast below. With three
    // abilities, 0 to 2 pass.
    if (aAbilityIndex < 0 || aAbilityIndex >= static_cast<int>(abilities.size())) return false;
    BaseAttack& ability = *abilities[static_cast<std::size_t>(aAbilityIndex)];
    const CombatTest* test = CombatTest::Instance;
    if (test && test->AIAttackDisabled() && mVehicleScript->m_isAI) return false;
    // The tutorial-like mode and the test switch stand in for a full charge. With neither of them
    // and no hype controller, nothing counts as paid and no ability starts.
    const bool isPaid = mFTUEAIAbilityMode || (test && test->disableCoolDownForAbilities) ||
                        (m_hypeManager && m_hypeManager->CanPerformAbility(ability));
    Vehicle* target = mVehicleScript->VEHICLE_UPDATER->m_targetedVehicleForLocking;
    // Only one ability runs at a time; currentAbility has to be cleared, as ResetCharacter and
    // InvokeReversal do, before the next can start.
    if (!mCanPerformAbility || currentAbility || !isPaid) return false;
    if (ability.abilityType == AbilityBasicTypes::Long_Range && !target) return false;

    // Listeners here still find the old state and no current ability. Those of AbilityStarted, at
    // the end, find everything in place.
    PlayerAbilitySelected.Raise(aAbilityIndex);
    currentAbility = &ability;
    m_isAutoPunching = false;
    SetCurrentMove(ability.abilityIKData);
    SetAnimationSpeed(1);
    switch (ability.abilityType) {
    case AbilityBasicTypes::Melee: SetCharState(CharacterState::Attack); break;
    case AbilityBasicTypes::Mid_Range: SetCharState(CharacterState::MidRangeAttack); break;
    case AbilityBasicTypes::Long_Range: SetCharState(CharacterState::LongRangeAttack); break;
    case AbilityBasicTypes::Independent:
        SetCharState(CharacterState::IndependentAttack);
        // It aims at nobody, even if a target is locked, so abilityOpponent becomes null below.
        target = nullptr;
        break;
    }
    abilityOpponent = target ? target->m_playerCharacter.Get() : nullptr;
    ability.StartAbility(target);
    // With the enemy already beside him the action begins at once; otherwise it waits until
    // TargetInMeleeRange calls the same method.
    if (mCharState == CharacterState::MidRangeAttack && mEnemyInRange) ability.StartMidRangeAction();
    AbilityStarted.Raise();
    return true;
}

// Takes the first mid-range ability, or index 0 if there is none. The mode is set before
// StartAbility, which then asks for no hype. After aPauseTimer seconds the animation is frozen in
// mid-move.
void Character::EnableFTUEAbilityForAI(float aPauseTimer) {
    const auto midRange = std::ranges::find(abilities, AbilityBasicTypes::Mid_Range,
                                            [](const Ref<BaseAttack>& ability) { return ability->abilityType; });
    mFTUEAIAbilityMode = true;
    StartAbility(midRange == abilities.end() ? 0 : static_cast<int>(midRange - abilities.begin()));
    Invoke(&Character::PauseAnimator, aPauseTimer);
}

// TakeKick clears the mode, so a kick that lands before the timer runs out keeps the animation
// going.
void Character::PauseAnimator() {
    if (mFTUEAIAbilityMode) SetAnimationSpeed(0);
}

// Independent abilities fall to the default and count as out of reach, so the random choice in
// PerformAbilityOnPlayer passes them over.
bool Character::CanReach(const BaseAttack& ability) const {
    switch (ability.abilityType) {
    case AbilityBasicTypes::Melee: return mEnemyInRange;
    case AbilityBasicTypes::Long_Range: return mVehicleScript->VEHICLE_UPDATER->CanAbilityHitOnTargetVehicle();
    case AbilityBasicTypes::Mid_Range: return mVehicleScript->VEHICLE_UPDATER->m_isInMediumAttackRange;
    default: return false;
    }
}

// Pauses after giving up, or it would try again and again at a target that keeps away.
bool Character::PerformAbilityOnPlayer() {
    // A single ability that has just given up holds back all of them, not only itself.
    if (std::ranges::any_of(abilities, [](const auto& ability) { return ability->HasJustGivenUp(); })) return false;
    std::vector<int> order(abilities.size());
    for (std::size_t i = 0; i < order.size(); ++i) order[i] = static_cast<int>(i);
    // Each place is swapped with a random one, so that the riders don't keep preferring the first
    // ability in reach.
    for (int& entry : order)
        std::swap(entry, order[static_cast<std::size_t>(Random::Range(0, static_cast<int>(order.size())))]);
    // Test settings apply to AI riders only; for the player's rider this stays null.
    const CombatTest* test = mVehicleScript->m_isAI ? CombatTest::Instance.Get() : nullptr;
    // The chosen ability skips both the shuffle and CanReach, but StartAbility still checks index,
    // payment and target.
    if (test && test->performSpecificAbilityNumber && test->specificAbilityNum < static_cast<int>(order.size()))
        return StartAbility(test->specificAbilityNum);
    // Ends at the first ability that really starts. StartAbility has to stand last in the
    // condition, because it acts and doesn't merely ask.
    return std::ranges::any_of(order, [this, test](int i) {
        const BaseAttack& ability = *abilities[static_cast<std::size_t>(i)];
        return (!test || test->MayTry(ability.abilityType)) && CanReach(ability) && StartAbility(i);
    });
}

// The roll is out of 400, not 100: a level of 20 succeeds for rolls 0 to 19, which is 5 times in
// 100. Fractions are cut off. A successful roll still starts nothing if no ability is in reach.
void Character::AttackOnOtherAI() {
    constexpr int All = 400;
    const Aggressiveness& level = DirectorOf(*this).GetCurrentAggressiveness();
    if (Random::Range(0, All) < static_cast<int>(level.m_aiToAiAbilityUsagePercenetage)) PerformAbilityOnPlayer();
}

// Without an ability the answer is yes. During one it is yes only if the ability's target is no
// AI; an ability with no target gives no.
bool Character::CanForceChangeTargetOnOnPlayer() const {
    const Character* victim = currentAbility ? currentAbility->ReturnTargetCharScript() : nullptr;
    return !currentAbility || (victim && !victim->GetVehicle().m_isAI);
}

// A fill amount of 1 means full. An index outside the list makes at() throw, though only if there
// is a hype controller; without one the answer is simply no.
bool Character::IsAbilityHypeComplete(int aAbilityID) const {
    return m_hypeManager &&
           m_hypeManager->GetAbilityFillAmount(*abilities.at(static_cast<std::size_t>(aAbilityID))) >= 1;
}

void Character::FillAbilityHypeByPercentage(int aAbilityID, float aPercentage) {
    if (m_hypeManager)
        m_hypeManager->FillAbilityHypeByPercentage(*abilities.at(static_cast<std::size_t>(aAbilityID)), aPercentage);
}

void Character::WeaponBtnPressed() {
    if (weaponHandler) weaponHandler->ActivateAnimation();
}

void Character::HypePickedUp(float aHypeVal) {
    if (m_hypeManager) m_hypeManager->HypePickedUp(aHypeVal);
}

// ---- Incoming abilities.

void Character::OpponentStartedAbility(BaseAttack& aIncomingAbility) {
    // A melee ability brings the attacker close, so the kicking AI is told just as if he had come
    // into range.
    if (mAI_KickInstance && aIncomingAbility.abilityType == AbilityBasicTypes::Melee)
        mAI_KickInstance->OpponentEnteredCloseRange();
    OpponentStartedRangeAbility(aIncomingAbility);
}

// The latest attack replaces an earlier one, even from another rider, so a reversal always answers
// the newest. The button event is raised for every rider, but only an AI goes on to decide for
// itself.
void Character::OpponentStartedRangeAbility(BaseAttack& aIncomingAbility) {
    mIncomingAttack = &aIncomingAbility;
    ActivateReversalButton.Raise();
    if (!mVehicleScript->m_isAI) return;
    CombatTest* test = CombatTest::Instance;
    if (test) test->PerformKick(*this);
    if (!test || !test->disableReversalForAI) CalculateAndCallReversalForAI(aIncomingAbility);
}

// AI attackers and the player have separate chances. The roll runs from 0 to 99: a chance of 35
// succeeds for 0 to 34, a chance of 0 never.
void Character::CalculateAndCallReversalForAI(const BaseAttack& aIncomingAbility) {
    const Aggressiveness& level = DirectorOf(*this).GetCurrentAggressiveness();
    const float chance = aIncomingAbility.ReturnPlayerCharScript()->GetVehicle().m_isAI
                             ? level.m_aiToAiReversalUsagePercentage
                             : level.m_reversalUsagePercentage;
    if (Random::Range(0, 100) < static_cast<int>(chance)) InvokeReversal();
}

// The attacker is near if either has the other in melee range, or if he has leapt over.
bool Character::IsReversalInReach() const {
    // An attack stays remembered after ResetCharacter, hence the further tests of distance and
    // state.
    if (!mIncomingAttack || !mCanPerformReversal) return false;
    const Character& dealer = *mIncomingAttack->ReturnPlayerCharScript();
    return mEnemyInRange || dealer.mEnemyInRange || dealer.mbikeDetached ||
           mIncomingAttack->abilityType == AbilityBasicTypes::Long_Range;
}

// Only asks, for instance before offering the counter; InvokeReversal goes by the answer of
// ReversalInvoked instead.
bool Character::CanCounter() const { return IsReversalInReach() && mIncomingAttack->CanBeReversed(); }

// Out of reach, nothing happens and no event is raised. In reach, the attack itself decides
// through ReversalInvoked: a refusal raises ReversalTooLate, and consent ends the rider's own
// ability and puts him into Reversal.
void Character::InvokeReversal() {
    if (!IsReversalInReach()) return;
    const Character& dealer = *mIncomingAttack->ReturnPlayerCharScript();
    if (!mIncomingAttack->ReversalInvoked()) return ReversalTooLate.Raise();
    DirectorOf(*this).PlayerTakenReversal(dealer.GetVehicle());
    DirectorOf(*this).PlayerPerformedReversal(*mVehicleScript);
    if (currentAbility) currentAbility->Drop();
    currentAbility = nullptr;
    m_isAutoPunching = false;
    SetCharState(CharacterState::Reversal);
    ReversalSuccessfull.Raise();
}

// Enters Attack with no current ability, since InvokeReversal has cleared it. Land and Miss
// recognise a counter by just this pair and call StartRagdollReaction.
void Character::StartReversalAction(const std::string& aReversalStr, Character& aOpponent) {
    SetAnimationSpeed(1);
    SetCharState(CharacterState::Attack);
    m_rig->Play(aReversalStr, &aOpponent.GetRig());
}

// ---- The effects of hits.

RPGStats Character::CreateRPGStatObjForAbility(float aDamageVal, Damage_Type aDamaggeType,
                                               const std::string& aAbilityName) {
    // Dealer, type and name are filled in before CalculateCriticalHit, which is handed the record;
    // the damage it returns is stored afterwards.
    RPGStats record = MakeRecord(aDamaggeType);
    record.abilityName = aAbilityName;
    record.damageGivenByDealer =
        mVehicleScript->VEHICLE_UPDATER->m_vehicleHealth->CalculateCriticalHit(aDamageVal, record);
    record.knockDown = true;
    return record;
}

void Character::NotifyDirectorOfAbilityHit() {
    // An independent ability has no opponent, and then only the performer is reported.
    if (abilityOpponent) DirectorOf(*this).PlayerTakenAbility(abilityOpponent->GetVehicle());
    DirectorOf(*this).PlayerPerforrmedAbility(*mVehicleScript);
}

// A short name "AB" and an ability "spin" give "AB|spin". If the bike has no racer or superstar
// data the key begins with the bar: "|spin".
std::string Character::GetAbilityKey(const std::string& abilityID) const {
    const AI* racer = GetVehicle().m_vehicleAssignedData.get();
    const MySuperStar* superStar = racer ? racer->m_mySuperStar.get() : nullptr;
    return (superStar ? superStar->m_characterShortName : "") + "|" + abilityID;
}

// Books a hit on the dealer's side, so it is called on the dealer. The record must already name
// its receiver, who is used below without a check.
void Character::UpdateValAsPerModes(RPGStats& aStats) {
    VehicleUpdater& hub = *GetVehicle().VEHICLE_UPDATER;
    VehicleHealth& health = *hub.m_vehicleHealth;
    if (aStats.knockOut) {
        ++hub.m_totalKnocOuts;
        CharacterKnockedOutOpponent.Raise();
    }
    hub.m_damageDelt += aStats.damageGivenByDealer;
    if (aStats.damageType == Damage_Type::Ability) ++hub.m_playerAbilityPerformData[GetAbilityKey(aStats.abilityName)];
    // In this mode a hit earns money; in the others it gives the dealer health back.
    if (hub.m_allVehicleManager.m_sceneData->raceMode == RACE_MODE::eVAULT_RUN)
        health.SetCurrentMoney(health.GetCurrentMoney() + aStats.involvedMoney);
    else health.RegainHealthByDealingDamage(aStats);
    // Sent after the books are up to date, to the dealer's listeners first and then to the
    // receiver's.
    DealerStatsUpdate.Raise(aStats);
    aStats.recieverPlayer->RecieverStatsUpdate.Raise(aStats);
}

} // namespace Vask_Combat
