#include "Eligibility.h"

#include "engine/text/Text.h"

std::optional<bool> IsMet(const EligibilityItem& condition, const Candidate& candidate) {
    const std::string& value = condition.m_value;
    const int number = engine::ParseInt(value, -1); // a condition without a number is never met
    const auto isAtLeast = [number](int own) { return number != -1 && own >= number; };
    switch (engine::FromName<eEligibility>(condition.m_condition).value_or(eEligibility::NONE)) {
    case eEligibility::power_level: return isAtLeast(candidate.power_level);
    case eEligibility::star_level: return number != -1 && candidate.star_level == number;
    case eEligibility::min_star_level: return isAtLeast(candidate.star_level);
    case eEligibility::character_class: return candidate.character_class == value;
    case eEligibility::training_level: return isAtLeast(candidate.training_level);
    case eEligibility::ability_level: return true;
    case eEligibility::quality_level: return isAtLeast(candidate.quality_level);
    case eEligibility::char_id: return candidate.char_id == value;
    case eEligibility::char_name: return candidate.char_name == value;
    case eEligibility::gender: return candidate.is_male == (value == "male");
    case eEligibility::player_level: return number >= 0 && candidate.player_level >= number;
    default: return {};
    }
}
