#pragma once
// What the game writes down: to the terminal, and for tests that want to see it.
#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Info, Warning, Error };

void LogInfo(const std::string& text);
void LogWarning(const std::string& text);
void LogError(const std::string& text);
void LogOnce(const std::string& text); // a warning, the first time only: missing resources
// Replaces the terminal; none gives it back.
void SetLogOutput(std::function<void(LogLevel, const std::string&)> output);
// Hears every line beside the terminal, on whatever thread it is written. One at a time; none ends it.
void WatchLog(std::function<void(LogLevel, const std::string&)> watcher);

} // namespace engine
