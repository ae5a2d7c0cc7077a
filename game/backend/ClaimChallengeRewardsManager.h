#pragma once
#include "engine/core/Component.h"

#include <string>

// Applies what a claimed challenge reward changed.
class ClaimChallengeRewardsManager : public engine::Component {
public:
    bool parseJson(const std::string& json); // false when it is no such reply
};
