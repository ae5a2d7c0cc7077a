#include "ClaimChallengeRewardsManager.h"

#include "ChangedStateReply.h"

void ClaimChallengeRewardsManager::parseJson(const std::string& json) { ApplyChangedState(json); }
