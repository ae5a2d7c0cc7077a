#include "ClaimChallengeRewardsManager.h"

#include "ChangedStateReply.h"

bool ClaimChallengeRewardsManager::parseJson(const std::string& json) { return ApplyChangedState(json); }
