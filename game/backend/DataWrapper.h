#pragma once
#include "engine/core/Json.h"

// A server-side preference's value, in the box in which it travels.
struct DataWrapper {
    engine::JsonText value;
    FIELDS(value)
};
