#pragma once
// Conditions on who may enter a campaign or ride a race: pairs of texts. Game and service read them alike.
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <optional>
#include <string>

NAMED_ENUM(eEligibility, NONE, power_level, star_level, min_star_level, character_class, training_level, ability_level,
           quality_level, char_id, char_name, season_pass, gender, player_level, MAX)

struct EligibilityItem {
    std::string m_condition; // an eEligibility name
    std::string m_value;
    FIELDS(("condition", m_condition), ("value", m_value))
};

// What conditions ask of a superstar and its owner.
struct Candidate {
    int power_level = 0, star_level = 0, training_level = 0, quality_level = 0, player_level = 0;
    std::string character_class, char_id, char_name;
    bool is_male = false;
};

// None for kinds that are ignored: the season pass, and those that this version of the game does not know.
std::optional<bool> IsMet(const EligibilityItem& condition, const Candidate& candidate);
