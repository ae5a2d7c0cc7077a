#pragma once
#include "game/backend/ozyx/MasterConfigRequest.h"

// What the master configuration means for this build; the start-up gate reads it.
struct GameConfigData {
    static inline OzyX::MasterConfigRequest::MasterConfigData masterConfigData;
};
