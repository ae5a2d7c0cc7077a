#pragma once
#include "engine/storage/Settings.h"

// The keys by which the attribution services know this game, from the settings or the environment.
struct AttributionKeys {
    std::string developerKey, apiKey, secret;
    FIELDS(developerKey, apiKey, secret)

    static AttributionKeys Get() { return engine::LoadSettings<AttributionKeys>("Attribution"); }
};
