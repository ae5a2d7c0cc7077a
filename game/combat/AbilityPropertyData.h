#pragma once
// What a racer's abilities do in a race.
#include <optional>
#include <string>
#include <vector>

struct SO_AbilityPropertyData {
    std::string m_abilityID, m_abilityDisplayName;
    float m_abilityDamage = 10; // percent of the bike's damage
    float m_hypeToActivateAbility = 100;
};

struct SO_PlayerAbilityPropertyData {
    std::vector<std::optional<SO_AbilityPropertyData>> m_ability; // by ability; empty for one that does no damage
};
