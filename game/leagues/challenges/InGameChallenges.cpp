/*
 * Tallies one race through events and physics steps, then turns the tallies into text facts by
 * which challenges are judged. OnStart leads to Initialize once the vehicles are ready, and
 * EventsOnDelay then attaches the handlers that raise the counters. When the player's race ends,
 * OnGameOver has SetGameOverValues write the facts before it passes this object to
 * ChallengesManager. The dictionary is filled only at that point, while the tallies per class, the
 * pickups and the knock-downs grow during the race and are read directly.
 */
#include "InGameChallenges.h"

#include "ChallengesManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"
#include "game/combat/Character.h"
#include "game/combat/RPGStats.h"
#include "game/combat/abilities/WeaponHandler.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/partners/games/GPGSAchievementsManager.h"
#include "game/progression/MySuperStar.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleBoost.h"
#include "game/vehicles/VehicleEventManager.h"
#include "game/vehicles/VehicleUpdater.h"
#include "game/vehicles/ai/AI.h"

using namespace engine;

REGISTER_COMPONENT(InGameChallenges)

std::string InGameChallenges::GetRaceModeString(RACE_MODE aRaceMode) {
    // CountRace compares these strings exactly with the mode a challenge names, so a changed
    // spelling here stops those challenges from advancing. A mode without a case gives empty text.
    switch (aRaceMode) {
    case RACE_MODE::eRACING_BRAWL: return "racing_brawl";
    case RACE_MODE::eRAPTURE_RAMPAGE: return "rupturerampage";
    case RACE_MODE::eVAULT_RUN: return "vaultrun";
    case RACE_MODE::eLAST_MAN_STANDING: return "lastmanstanding";
    case RACE_MODE::eFASTEST_LAP: return "fastestlap";
    case RACE_MODE::eLAP_ELIMINATION: return "lapelimination";
    default: return {};
    }
}

// Lower-cases the name first, so "Giant" and "giant" both give eGIANT. A name that is not in the
// table gives none.
CHARACTER_CLASS InGameChallenges::GetSuperStar(std::string_view aClass) {
    static const std::map<std::string, CHARACTER_CLASS> classes{{"giant", CHARACTER_CLASS::eGIANT},
                                                                {"highflyer", CHARACTER_CLASS::eHighFlyer},
                                                                {"powerhouse", CHARACTER_CLASS::ePOWERHOUSE},
                                                                {"striker", CHARACTER_CLASS::eSTRIKER},
                                                                {"technician", CHARACTER_CLASS::eTECHNICIAN}};
    const auto found = classes.find(Lower(aClass));
    return found == classes.end() ? CHARACTER_CLASS::none : found->second;
}

CHARACTER_CLASS InGameChallenges::GetMyCharacterClass() const {
    // Reads back the class name that SetGameOverValues stored, so the answer is none until the
    // race's facts are written.
    const auto known = m_InGameChallengeDictionary.find(GAME_CHALLENGES::eCurrentSuperstar);
    if (known == m_InGameChallengeDictionary.end()) return CHARACTER_CLASS::none;
    return FromName<CHARACTER_CLASS>(known->second).value_or(CHARACTER_CLASS::none);
}

int InGameChallenges::GetPickupVal(std::string_view aPickupType) const {
    const std::string type = Lower(aPickupType);
    // Only these two kinds can be asked for by name. Other text gives 0, though pickups of other
    // kinds still count in GetTotalPickups.
    if (type != "nitro" && type != "health") return 0;
    const auto found = pickupTypeNumDic.find(type == "nitro" ? PICKUP_TYPE::eNitro : PICKUP_TYPE::eHealth);
    return found == pickupTypeNumDic.end() ? 0 : found->second;
}

int InGameChallenges::GetTotalPickups() const {
    int total = 0;
    for (const auto& [type, count] : pickupTypeNumDic) total += count;
    return total;
}

void InGameChallenges::OnStart() {
    // The vehicles may be ready before or after this component starts. If they are, no later event
    // is needed; otherwise Initialize waits for it.
    if (AllVehicleManager::SharedInstance()->m_isAllVehicleManagerInitialized) Initialize();
    else GameEventManager::Instance().AllVehicleManagerInitialised.Hear(this, &InGameChallenges::Initialize);
}

void InGameChallenges::Initialize() {
    m_playerVehicle = AllVehicleManager::SharedInstance()->m_playerVehicle;
    // The handlers are attached 0.1 seconds later, so events before that are not counted. Distance
    // can already count from here, since OnPhysicsStep needs only the vehicle and the race state.
    Invoke(&InGameChallenges::EventsOnDelay, 0.1);
}

void InGameChallenges::EventsOnDelay() {
    GameEventManager::Instance().PlayerGameOver.Hear(this, &InGameChallenges::OnGameOver);
    m_playerVehicle->VEHICLE_EVENT_MANAGER->BoostStart.Hear(this, &InGameChallenges::OnBoost);
    m_playerVehicle->VEHICLE_EVENT_MANAGER->PickUpCollected.Hear(this, &InGameChallenges::OnPickUp);
    m_playerVehicle->hitWithObstacle.Hear(this, &InGameChallenges::OnObstacle);
    Vask_Combat::Character& rider = *m_playerVehicle->m_playerCharacter;
    rider.DealerStatsUpdate.Hear(this, &InGameChallenges::OnOpponentDamage);
    rider.OnAbilityExecuted.Hear(this, &InGameChallenges::OnSuccessfullAbility);
    // A rider may have no weapon handler; the count of weapons used then stays 0.
    if (rider.weaponHandler) rider.weaponHandler->weaponUsed.Hear(this, &InGameChallenges::OnWeapon);
}

void InGameChallenges::OnPhysicsStep() {
    constexpr float Crawling = 5;
    // The vehicle is unset until Initialize has run, so it is tested before anything is read from
    // it. Movement outside the eRACE state adds no distance.
    if (!m_playerVehicle || AllVehicleManager::SharedInstance()->m_gamePlayState != GAMEPLAYSTATE::eRACE) return;
    const float speed = m_playerVehicle->VEHICLE_UPDATER->m_currentSpeed;
    // Distance is speed times step length: a speed of 20 over a step of 0.02 seconds adds 0.4. At
    // a speed of 5 or less nothing is added.
    if (speed > Crawling) m_TotalDistanceTravelled += speed * GetWorld().m_stepSeconds;
}

void InGameChallenges::OnOpponentDamage(const RPGStats& hit) {
    // The first hit on a class creates its entry with zeros, so an entry alone does not mean a
    // knock-out or an ability hit. Readers must look at the counts.
    CharacterClassChallengeData& victims = characterClassChallengeData[hit.recieverClass];
    opponentsTotalDamage += hit.finalHealthDamage;
    opponentKnockOutNumber += hit.knockOut;
    victims.myKO_number += hit.knockOut;
    opponentKnockDown += hit.knockDown;
    // The comparison adds 1 for a hit by an ability and 0 for other damage.
    victims.abilityReceived += hit.damageType == Damage_Type::Ability;
}

void InGameChallenges::OnSuccessfullAbility(Vask_Combat::BaseAttack*) {
    ++successfullAbilityNum;
    GPGSAchievementsManager::UpdateAchievements(ACHIEVEMENT_ID::EXECUTE_ANY_ABILITY_50_TIMES_IN_ANY_MODE, 1);
}

void InGameChallenges::OnGameOver() {
    // Without a ChallengesManager neither the facts nor the achievements below are handled.
    if (!ChallengesManager::Instance) return;
    // Must come before the update, because the challenge rules and the rank below read what this
    // writes.
    SetGameOverValues();
    ChallengesManager::Instance->UpdateChallengeData(*this);
    const int place = ParseInt(m_InGameChallengeDictionary[GAME_CHALLENGES::eRank]);
    // The limits overlap, so one result can advance several achievements: place 2 counts for the
    // top 3 and the top 2, place 1 for all three, and place 4 for none.
    for (const auto& [last, achievement] : {std::pair{3, ACHIEVEMENT_ID::COMPLETE_50_RACES_IN_TOP_3_PLACES_IN_ANY_MODE},
                                            {2, ACHIEVEMENT_ID::COMPLETE_50_RACES_IN_TOP_2_PLACES_IN_ANY_MODE},
                                            {1, ACHIEVEMENT_ID::COMPLETE_50_RACES_IN_TOP_1_PLACES_IN_ANY_MODE}})
        if (place <= last) GPGSAchievementsManager::UpdateAchievements(achievement, 1);
}

void InGameChallenges::SetGameOverValues() {
    using Fact = GAME_CHALLENGES;
    const GamePlayDataManager& race = GamePlayDataManager::Instance();
    const VehicleUpdater& bike = *m_playerVehicle->VEHICLE_UPDATER;
    const bool isCampaign = race.m_selectedGameMode == GAME_MODE::eCAMPAIGN;
    const AllVehicleManager& manager = *AllVehicleManager::SharedInstance();
    // Players who quit are last, without a finish or money, as on the server.
    const bool hasQuit = manager.m_allVehicleHelper->m_isFromGameQuit;
    // A player who quits a race of six vehicles is given place 6, whatever the position was at
    // that moment.
    const int place = hasQuit ? static_cast<int>(manager.m_allVehicles.size())
                              : manager.m_allVehicleHelper->GetFinalPlace(*m_playerVehicle);
    // Replaces the whole dictionary, so no fact from an earlier call remains. Distance is divided
    // by 1000, so 2500 becomes 2.5 for the challenges that count kilometres. The campaign has an
    // empty mode, which keeps its races from matching a challenge that names one.
    m_InGameChallengeDictionary = {
        {Fact::eDistanceTravelled, ToText(m_TotalDistanceTravelled / 1000)},
        {Fact::eMode, isCampaign ? "" : GetRaceModeString(race.m_selectedRaceMode)},
        {Fact::eRank, std::to_string(place)},
        {Fact::eAbilities, std::to_string(successfullAbilityNum)},
        {Fact::eRaceCompletion, hasQuit ? "0" : "1"},
        {Fact::eTurbo, std::to_string(numberOfTimeTurboUsed)},
        {Fact::eTurboInSeconds, ToText(bike.m_vehicleBoost->m_boostUsedTime)},
        {Fact::eObstacleHit, std::to_string(hitWithObstacle)},
        {Fact::eWeaponUsed, std::to_string(weaponUsedNumber)},
        {Fact::eOpponentDamage, ToText(opponentsTotalDamage)},
        {Fact::eOpponetKnockOut, std::to_string(opponentKnockOutNumber)},
        {Fact::eMoney, std::to_string(hasQuit ? 0 : static_cast<int>(bike.m_currentMoney))},
        {Fact::eCurrentSuperstar, ToName(m_playerVehicle->m_playerCharacter->characterClass)}};
    const auto& racer = m_playerVehicle->m_vehicleAssignedData;
    // The star level is 0 when the racer has no assigned data or no superstar.
    characterStarNumber = racer && racer->m_mySuperStar ? racer->m_mySuperStar->m_starLevel : 0;
}
