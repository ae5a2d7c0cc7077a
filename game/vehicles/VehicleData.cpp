#include "VehicleData.h"

#include "engine/core/Log.h"
#include "game/combat/AbilityPropertyData.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/MySuperStar.h"
#include "game/race/GamePlayRaceModeManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"

#include <span>

namespace {

// One slot for each ability, in order; empty for those that do no damage.
std::shared_ptr<const SO_PlayerAbilityPropertyData> ReadAbilities(MySuperStar& superStar) {
    auto abilities = std::make_shared<SO_PlayerAbilityPropertyData>();
    for (const std::string& name : superStar.m_abilityNames) {
        auto& slot = abilities->m_ability.emplace_back();
        const MyAbility& ability = superStar.GetMyAbility(name);
        if (const GroupAbilityStats* damage = ability.GetAbilityStatByName("damage"))
            slot = SO_AbilityPropertyData{ability.m_abilityId, ability.m_ability_name,
                                          static_cast<float>(damage->m_percent_inc),
                                          static_cast<float>(ability.m_hypeToActivate)};
    }
    return abilities;
}

} // namespace

void VehicleData::UpdateVehicleDataProperties() {
    m_vehicleClassData = GamePlayRaceModeManager::Instance().m_vehicleClassData;
    const auto& match = GamePlayDataManager::Instance().m_matchMakingData;
    if (!match) return;
    m_vehicleDataParameters.clear();
    std::size_t count = match->m_allPlayers.size();
    if (Utilities::m_changeAICount) count = std::min(count, static_cast<std::size_t>(Utilities::m_totalAICount) + 1);
    for (const MatchedPlayersData& player : std::span(match->m_allPlayers).first(count)) {
        AI racer = GetDataForVehicleClass(player.m_superStar);
        racer.m_playerName = player.m_username;
        racer.m_playerID = player.m_id;
        m_vehicleDataParameters.push_back(std::make_shared<const AI>(std::move(racer)));
    }
}

AI VehicleData::GetDataForVehicleClass(const std::shared_ptr<MySuperStar>& a_superStar) const {
    AI racer;
    racer.m_mySuperStar = a_superStar;
    const auto& bikes = GameManager::charItemCodeToBikeTypeMapping;
    if (const auto bike = bikes.find(a_superStar->m_characterShortName); bike != bikes.end()) {
        racer.m_vehicleClassType = bike->second.m_playerBikeClass;
        racer.m_playerBikeType = bike->second.m_playerBikeType;
    } else {
        engine::LogWarning("no bike belongs to " + a_superStar->m_characterShortName + ": taking the first one");
    }
    racer.m_vehicleDataParamerts = m_vehicleClassData.GetParameters(racer.m_vehicleClassType);

    const MySuperStarStats& stats = a_superStar->m_myStats;
    racer.m_criticalChance = stats.m_critical_chance;
    racer.m_reversalChance = static_cast<float>(static_cast<int>(stats.m_reversal_chance));
    racer.m_agility = stats.m_agility;
    racer.m_punchSpeed = stats.m_punch_speed;
    racer.m_kickSpeed = stats.m_kick_speed;
    racer.m_critIncrPerc = stats.m_critical_increase_percentage;
    racer.m_kickDamage = stats.m_kick_damage;
    racer.m_armourPenetration = stats.m_armor_penetration;
    racer.m_punchDamage = stats.m_punch_damage;
    racer.m_armor = stats.m_armor;
    racer.m_playerHealth = stats.m_health;
    racer.m_criticalMultiplier = stats.m_critical_damage;
    racer.m_damage = stats.m_damage;
    racer.m_playerHealthRegenVal = stats.m_health_regen_val;

    const CHARACTER_CLASS kind = ServerToGameplayEnumConversion::GetCharacterClass(a_superStar->m_characterClass);
    if (const ClassSpecificData* data = m_characterClassData.GetClassData(kind))
        racer.m_charClassData = std::make_shared<const ClassSpecificData>(*data);
    racer.m_playerAbilityData = ReadAbilities(*a_superStar);
    return racer;
}
