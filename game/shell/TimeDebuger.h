#pragma once
// Logs a message with its time and the seconds since the previous one.
#include <string>

enum class DebugTags : int;

class TimeDebuger {
public:
    static void Log(const std::string& aDebugMessage, DebugTags aTag); // while Utilities::m_canDisplayLogs is on
};
