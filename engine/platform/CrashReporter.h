#pragma once
// Reports errors to an outside service: those that the game has caught, and those that ended a hook or handler. See
// OutsideServices.
#include <exception>
#include <string>

namespace engine::CrashReporter {

void LogException(const std::exception& error); // that was caught
void Log(const std::string& line);              // goes with the next report, as do these two
void SetCustomKey(const std::string& key, const std::string& value);
void SetUserId(const std::string& id);
void ReportUnhandled(const std::string& text); // called by the engine

} // namespace engine::CrashReporter
