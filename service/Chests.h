#pragma once
#include "Account.h"
#include "game/economy/RaceChestData.h"

namespace service {

// Draws what is in a chest and gives it to the player.
UnlockManualRaceChestData OpenChest(Account& account, const RaceChestStaticData& chest);

} // namespace service
