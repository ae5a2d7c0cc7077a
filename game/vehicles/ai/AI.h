/*
 * Plain data for one racer: identity, bike and fighting values, with defaults that hold until they
 * are replaced.
 */
#pragma once
// The profile of one racer of a race, the player included.
#include "game/records/PlayerBike.h"
#include "game/records/VehicleClassData.h"

#include <memory>
#include <string>

struct ClassSpecificData;
struct SO_PlayerAbilityPropertyData;
class MySuperStar;

struct AI {
    PLAYER_BIKE_CLASS m_vehicleClassType = PLAYER_BIKE_CLASS::eCHOPPER;
    PLAYER_BIKE_TYPE m_playerBikeType{};
    std::string m_playerName, m_playerID;
    std::shared_ptr<MySuperStar> m_mySuperStar;
    VehicleDataParameters m_vehicleDataParamerts;
    float m_criticalChance = 20, m_reversalChance = 0; // percent
    float m_agility = 0, m_punchSpeed = 1, m_kickSpeed = 1, m_critIncrPerc = 10;
    int m_kickDamage = 10, m_armourPenetration = 15, m_punchDamage = 5, m_armor = 70, m_playerHealth = 100;
    int m_criticalMultiplier = 10, m_damage = 50, m_playerHealthRegenVal = 0;
    // Copies of a profile share these objects instead of duplicating them. Both are read-only
    // through the profile, and null until they are set.
    std::shared_ptr<const ClassSpecificData> m_charClassData;
    std::shared_ptr<const SO_PlayerAbilityPropertyData> m_playerAbilityData;
};
