#pragma once
// Log lines, written to the terminal.
#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Info, Warning, Error };

void LogInfo(const std::string& text);
void LogWarning(const std::string& text);
void LogError(const std::string& text);
void LogOnce(const std::string& text); // a warning, the first time only: missing resources
// Replaces the terminal; null restores it.
void SetLogOutput(std::function<void(LogLevel, const std::string&)> output);
// Also receives every line, on the thread that writes it. There is one watcher at most; null removes it.
void WatchLog(std::function<void(LogLevel, const std::string&)> watcher);

} // namespace engine
