#pragma once
#include "engine/core/Fields.h"

#include <string>

// The device that an abandoned account gets in place of the player's.
struct NewDevice {
    std::string device;
    FIELDS(device)
};
