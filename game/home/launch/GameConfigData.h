#pragma once
#include "game/backend/ozyx/MasterConfigRequest.h"

// The master configuration's settings for updates and maintenance, as they apply to this build.
struct GameConfigData {
    static inline OzyX::MasterConfigRequest::MasterConfigData masterConfigData;
};
