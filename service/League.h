#pragma once
#include "Account.h"
#include "Content.h"

namespace service {

std::vector<Rival> GetRivals(); // with their trophies of now: they ride too
int GetTier(int trophies);      // its number, from 1
// Rewards for tiers reached for the first time since the trophies were so many; none without any.
std::optional<RewardItem> GivePromotions(Account& account, int oldTrophies);
void ClaimLeagueMilestone(Account& account, int level);

} // namespace service
