#include "EligibilityData.h"

#include "game/backend/BackendDataManager.h"
#include "game/progression/CharacterManager.h"

#include <algorithm>

namespace {

Candidate Describe(const MySuperStar& star) {
    return {.power_level = star.GetCurrentPower(),
            .star_level = star.m_starLevel,
            .training_level = star.m_training_level,
            .quality_level = star.m_quality_level,
            .player_level = BackendDataManager::GetScores().LEVEL,
            .character_class = star.m_characterClass,
            .char_id = star.m_characterId,
            .char_name = star.m_characterShortName,
            .is_male = star.m_isMale};
}

} // namespace

void EligibilityData::BuildElegibility(const std::vector<EligibilityItem>& conditions) {
    m_elegibilityData.insert(m_elegibilityData.end(), conditions.begin(), conditions.end());
}

void EligibilityData::ValidateEligibility() {
    m_eligibilityResult.clear();
    for (const EligibilityItem& condition : m_elegibilityData) {
        if (!IsMet(condition, {})) continue;
        EligibilityResult result{condition, {}};
        for (const auto& star : CharacterManager::Instance().OwnedSuperStars())
            if (*IsMet(condition, Describe(*star))) result.m_eligibleSuperStars.push_back(star);
        m_eligibilityResult.push_back(std::move(result));
    }
}

std::vector<std::shared_ptr<MySuperStar>> EligibilityData::GetEligibleSuperStars() const {
    if (m_eligibilityResult.empty()) return {};
    auto eligible = m_eligibilityResult.front().m_eligibleSuperStars;
    std::erase_if(eligible, [this](const auto& star) {
        return !std::ranges::all_of(m_eligibilityResult, [&star](const EligibilityResult& result) {
            return std::ranges::count(result.m_eligibleSuperStars, star) > 0;
        });
    });
    return eligible;
}
