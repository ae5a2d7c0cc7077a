#pragma once
#include "engine/storage/Settings.h"

// What the attribution services know this game by. It stands in the settings of an installation or its environment.
struct AttributionKeys {
    std::string developerKey, apiKey, secret;
    FIELDS(developerKey, apiKey, secret)

    static AttributionKeys Get() { return engine::LoadSettings<AttributionKeys>("Attribution"); }
};
