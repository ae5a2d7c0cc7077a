#pragma once
// What an installation may set: addresses, keys, pauses. They stand in assets/settings.json, one object for
// each record that reads them. The environment wins: GRINDLAP_OZYXSETTING_TIMEOUT=5 sets "TimeOut" of "OzyXSetting".
#include "engine/core/Json.h"

namespace engine {

std::string ReadSettings(const std::string& section); // as JSON, the environment applied

template <class T>
T LoadSettings(const std::string& section) {
    std::string error;
    std::optional<T> settings = FromJson<T>(ReadSettings(section), &error, UnknownKeys::Refuse);
    if (!settings) throw std::runtime_error("the settings of " + section + " cannot be read: " + error);
    return *std::move(settings);
}

} // namespace engine
