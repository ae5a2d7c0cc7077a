#include "ClaimChallengeRewardsManager.h"

#include "game/backend/ChangedStateReply.h"

void ClaimChallengeRewardsManager::parseJson(const std::string& json) { ApplyChangedState(json); }
