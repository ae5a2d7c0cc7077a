#pragma once
// The library's own log. The start-up switches it off.
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <string>
#include <vector>

NAMED_ENUM(DebugTags, Default = -1, Init = 0, Localization = 1, AssetBundle = 2, Other = 3, FTUE = 4)

struct OzyLogSettings {
    bool isDebuggingOn = false;
    std::vector<DebugTags> showDebugsOfTags;
    FIELDS(isDebuggingOn, showDebugsOfTags)
};

struct OzyLog {
    static inline bool IsDubuggingOn = false;
    static inline OzyLogSettings logSettings;

    static void Init(); // takes over the settings
    static void EnableDebug(bool isEnable) { IsDubuggingOn = isEnable; }
    static void Log(const std::string& message, DebugTags tag = DebugTags::Default);
    static void LogWarning(const std::string& message, DebugTags tag = DebugTags::Default);
    static void LogError(const std::string& message, DebugTags tag = DebugTags::Default);
    static bool CanShowDebug(DebugTags tag);
};
