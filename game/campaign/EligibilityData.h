#pragma once
// Which of the player's superstars meet all of some conditions.
#include "game/records/Eligibility.h"

#include <memory>
#include <vector>

class MySuperStar;

struct EligibilityResult {
    EligibilityItem m_eligibility;
    std::vector<std::shared_ptr<MySuperStar>> m_eligibleSuperStars;
};

class EligibilityData {
public:
    void BuildElegibility(const std::vector<EligibilityItem>& conditions);
    void ValidateEligibility();
    // In the roster's order. Nobody when there is no condition that could be checked.
    std::vector<std::shared_ptr<MySuperStar>> GetEligibleSuperStars() const;

private:
    std::vector<EligibilityItem> m_elegibilityData;
    std::vector<EligibilityResult> m_eligibilityResult; // for each condition that was checked
};
