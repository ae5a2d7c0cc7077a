/*
 * Holds a race's tallies in two forms: plain counters that grow as events arrive, and a dictionary
 * of text facts written from them at the end. The challenge rules read the dictionary through its
 * keys, and take the tallies per class, the pickups, the knock-downs and the star level straight
 * from the public members. The private counters reach the rules only through SetGameOverValues.
 */
#pragma once
// Counts what the player does in one race, and hands it to the challenges when the player's race is over.
#include "engine/core/Component.h"
#include "engine/core/Names.h"
#include "game/combat/CharacterClass.h"
#include "game/race/items/PickUps.h"
#include "game/records/RaceMode.h"

#include <map>

namespace Vask_Combat {
class BaseAttack;
}
class Vehicle;
struct RPGStats;

// SetGameOverValues does not fill every key, so a reader must allow for a missing one.
NAMED_ENUM(GAME_CHALLENGES, eDistanceTravelled, eMode, eRank, eOpponentRank, eGears, eAbilities, eRaceCompletion,
           eTurbo, eTurboInSeconds, eKick, eObstacleHit, eWeaponUsed, eOpponentDamage, eOpponetKnockOut, eMoney,
           eCurrentSuperstar)

struct CharacterClassChallengeData {
    int abilityReceived = 0, myKO_number = 0; // from the player
};

class InGameChallenges : public engine::Component {
public:
    std::map<GAME_CHALLENGES, std::string> m_InGameChallengeDictionary; // the race's facts, once it is over
    // Keyed by the class of the rider who was hit; a class that was not hit has no entry.
    std::map<CHARACTER_CLASS, CharacterClassChallengeData> characterClassChallengeData;
    std::map<PICKUP_TYPE, int> pickupTypeNumDic;
    // Set together with the dictionary, so it is still 0 during the race.
    int characterStarNumber = 0;
    int opponentKnockDown = 0;

    static std::string GetRaceModeString(RACE_MODE aRaceMode); // as challenges name it
    static CHARACTER_CLASS GetSuperStar(std::string_view aClass);
    CHARACTER_CLASS GetMyCharacterClass() const;
    int GetPickupVal(std::string_view aPickupType) const;
    int GetTotalPickups() const;

    void OnOpponentDamage(const RPGStats& hit);

    void OnStart() override;
    void OnPhysicsStep() override;

private:
    void Initialize();
    void EventsOnDelay();
    void OnGameOver();
    void SetGameOverValues();
    void OnBoost() { ++numberOfTimeTurboUsed; }
    void OnObstacle() { ++hitWithObstacle; }
    void OnWeapon(engine::Object*) { ++weaponUsedNumber; }
    void OnSuccessfullAbility(Vask_Combat::BaseAttack*);
    // A kind's first pickup creates its count at 0 and then raises it to 1.
    void OnPickUp(PickUps* pickUp) { ++pickupTypeNumDic[pickUp->values.pickUpType]; }

    engine::Ref<Vehicle> m_playerVehicle;
    int numberOfTimeTurboUsed = 0, hitWithObstacle = 0, weaponUsedNumber = 0, successfullAbilityNum = 0;
    int opponentKnockOutNumber = 0;
    // Distance is kept in the unit of speed times seconds, and is divided by 1000 only when the
    // facts are written.
    float m_TotalDistanceTravelled = 0, opponentsTotalDamage = 0;
};
