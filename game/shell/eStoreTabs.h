#pragma once
// The store's tabs. Its first custom data is the one to open.
#include "engine/core/Names.h"

NAMED_ENUM(eStoreTabs, None, Tab_DailyStore, Tab_SuperStar, Tab_StaminaPack, Tab_Resources, Tab_Cash, Tab_Coins,
           offersBtn, MAX)
