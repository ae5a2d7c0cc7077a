#pragma once
#include "engine/core/Component.h"

#include <string>

// Applies what a claimed season milestone changed, and asks for the progression again.
class ClaimMilestoneRewardsManager : public engine::Component {
public:
    static inline engine::Event<> dataUpdatedEvent;
    bool parseJson(const std::string& json); // false when it is no such reply
};
