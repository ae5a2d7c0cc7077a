#pragma once
// What an outside service is told of errors: those that the game has mended, and those that ended the code that made
// them. See OutsideServices.
#include <exception>
#include <string>

namespace engine::CrashReporter {

void LogException(const std::exception& error); // that was caught
void Log(const std::string& line);              // goes with the next report, as do these two
void SetCustomKey(const std::string& key, const std::string& value);
void SetUserId(const std::string& id);
void ReportUnhandled(const std::string& text); // the engine's

} // namespace engine::CrashReporter
