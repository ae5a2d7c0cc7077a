#pragma once
#include "Account.h"

namespace service {

int GetTier(int trophies); // its number, from 1
// Rewards for tiers reached for the first time since the trophies were so many.
void GivePromotions(Account& account, int oldTrophies);
void ClaimLeagueMilestone(Account& account, int level);

} // namespace service
