#pragma once
#include "engine/core/Fields.h"

#include <string>

struct NewDevice {
    std::string device;
    FIELDS(device)
};
