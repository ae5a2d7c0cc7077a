#pragma once
// The three files that all superstars share: training levels and cards, quality levels, ability upgrades.
#include "StaticFile.h"

#include <vector>

namespace NewMasterConfig {

struct Training_level_config {
    int level = 0;
    int min_quality = 0; // the lowest quality level that may hold it
    int xp = 0;          // total experience needed
    int health = 0;
    int armor = 0;
    int damage = 0;
    int armor_penetration = 0;
    FIELDS(level, min_quality, xp, health, armor, damage, armor_penetration)
};

struct Training_cards {
    std::string training_card; // the card's currency id
    int card_xp = 0;
    int coin_cost = 0;
    std::string display_name;
    std::string image_url;
    FIELDS(training_card, card_xp, coin_cost, display_name, image_url)
};

struct CharacterTranningUpgradeData {
    std::vector<Training_level_config> training_level_config; // from level 1, without gaps
    std::vector<Training_cards> training_cards;
    FIELDS(training_level_config, training_cards)
};

struct Quality_config {
    int level = 0;
    std::string code; // text key of its name
    int required_training_level = 0;
    int common_enhancers = 0;
    int class_enhancers = 0;
    int superstar_enhancers = 0;
    int base_coin_cost = 0;
    FIELDS(level, code, required_training_level, common_enhancers, class_enhancers, superstar_enhancers, base_coin_cost)
};

struct CharacterQualityUpgradeData {
    std::vector<Quality_config> quality_config;
    FIELDS(quality_config)
};

struct Level_details {
    int level = 0;
    int minimum_quality_level = 0;
    int coin_cost = 0;
    int common_metals = 0;
    int class_metals = 0;
    int superstar_metals = 0;
    FIELDS(level, minimum_quality_level, coin_cost, common_metals, class_metals, superstar_metals)
};

struct Ability_data {
    std::string id;
    std::vector<Level_details> level_details;
    FIELDS(id, level_details)
};

struct CharacterAbilityUpgradeData {
    std::vector<Ability_data> ability_data;
    FIELDS(ability_data)
};

using CharacterTranningUpgrade = StaticFile<CharacterTranningUpgradeData>;
using CharacterQualityUpgrade = StaticFile<CharacterQualityUpgradeData>;
using CharacterAbilityUpgrade = StaticFile<CharacterAbilityUpgradeData>;

} // namespace NewMasterConfig
