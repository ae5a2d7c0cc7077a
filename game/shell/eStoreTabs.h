#pragma once
// The store's tabs. The store screen opens at the one in its first custom data.
#include "engine/core/Names.h"

NAMED_ENUM(eStoreTabs, None, Tab_DailyStore, Tab_SuperStar, Tab_StaminaPack, Tab_Resources, Tab_Cash, Tab_Coins,
           offersBtn, MAX)
