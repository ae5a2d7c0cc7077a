#pragma once
#include "Account.h"
#include "Content.h"

namespace service {

std::vector<Rival> GetRivals(); // with present trophies: they seem to race, too
int GetTier(int trophies);      // its number, from 1
// Rewards for tiers reached for the first time since `oldTrophies`; none if there are none.
std::optional<RewardItem> GivePromotions(Account& account, int oldTrophies);
void ClaimLeagueMilestone(Account& account, int level);

} // namespace service
