#pragma once
#include "engine/core/Json.h"

// A server-side preference's value, wrapped in an object as it is sent.
struct DataWrapper {
    engine::JsonText value;
    FIELDS(value)
};
