#pragma once
// The backend's record of an owned item: superstars, stamina packs and others.
#include "engine/core/Fields.h"

#include <optional>
#include <string>
#include <vector>

struct SuperStarStats {
    float critical_chance = 0;
    float reversal_chance = 0;
    float agility = 0;
    float punch_speed = 0;
    float kick_speed = 0;
    float critical_increase_percentage = 0;
    int kick_damage = 0;
    int armor_penetration = 0;
    int punch_damage = 0;
    int armor = 0;
    int health = 0;
    int critical_damage = 0;
    int damage = 0;
    int health_regen_val = 0;
    FIELDS(critical_chance, reversal_chance, agility, punch_speed, kick_speed, critical_increase_percentage,
           kick_damage, armor_penetration, punch_damage, armor, health, critical_damage, damage, health_regen_val)
};

struct Ability {
    std::string id;
    int level = 0;
    FIELDS(id, level)
};

struct SuperStarAttribs {
    FIELDS()
};

struct SuperStarDetails {
    std::optional<SuperStarStats> stats;
    std::string item_id; // of a superstar: its character_id
    std::string item_class;
    int units = 0;
    int level = 0;
    std::string item_code;
    std::string item_type;
    int stashed_units = 0;
    int training_level = 0;
    int xp = 0;
    int quality_level = 0;
    int star_level = 0;
    int power_rating = 0;
    int stamina = 0;
    std::string inventory_type; // "CHARACTER" for superstars
    SuperStarAttribs attribs;
    std::optional<std::vector<Ability>> abilities;
    bool is_male = false;
    int upgrade_health = 0; // the bike's health in percent of its maximum
    FIELDS(stats, item_id, item_class, units, level, item_code, item_type, stashed_units, training_level, xp,
           quality_level, star_level, power_rating, stamina, inventory_type, attribs, abilities, is_male,
           upgrade_health)

    const Ability* GetAbilityById(std::string_view a_abilityId) const;
};
