#pragma once
#include "engine/core/Component.h"

#include <string>

// Applies what a claimed season milestone changed, and asks for the progression again.
class ClaimMilestoneRewardsManager : public engine::Component {
public:
    static inline engine::Event<> dataUpdatedEvent;
    void parseJson(const std::string& json);
};
