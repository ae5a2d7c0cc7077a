#pragma once
// Writes down when something happened and how long that took since the last time.
#include <string>

enum class DebugTags : int;

class TimeDebuger {
public:
    static void Log(const std::string& aDebugMessage, DebugTags aTag); // while Utilities::m_canDisplayLogs is on
};
