#pragma once
#include "game/backend/ozyx/MasterConfigRequest.h"

// The master configuration's rules for updates and maintenance of this build.
struct GameConfigData {
    static inline OzyX::MasterConfigRequest::MasterConfigData masterConfigData;
};
