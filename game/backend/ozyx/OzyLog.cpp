#include "OzyLog.h"

#include "engine/core/Log.h"
#include "engine/storage/Settings.h"

#include <algorithm>

void OzyLog::Init() {
    logSettings = engine::LoadSettings<OzyLogSettings>("OzyLogSettings");
    IsDubuggingOn = logSettings.isDebuggingOn;
}

bool OzyLog::CanShowDebug(DebugTags tag) {
    return IsDubuggingOn && (tag == DebugTags::Default || std::ranges::count(logSettings.showDebugsOfTags, tag) > 0);
}

void OzyLog::Log(const std::string& message, DebugTags tag) {
    if (CanShowDebug(tag)) engine::LogInfo(message);
}
void OzyLog::LogWarning(const std::string& message, DebugTags tag) {
    if (CanShowDebug(tag)) engine::LogWarning(message);
}
void OzyLog::LogError(const std::string& message, DebugTags tag) {
    if (CanShowDebug(tag)) engine::LogError(message);
}
