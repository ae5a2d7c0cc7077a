#pragma once
// Where the store opens: its screen's first custom data.
#include "engine/core/Names.h"

NAMED_ENUM(eStoreTabs, None, Tab_DailyStore, Tab_SuperStar, Tab_StaminaPack, Tab_Resources, Tab_Cash, Tab_Coins,
           offersBtn, MAX)
