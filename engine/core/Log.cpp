#include "Log.h"

#include <cstdio>
#include <map>
#include <mutex>
#include <set>

namespace engine {

namespace {
std::function<void(LogLevel, const std::string&)>& Output() {
    static std::function<void(LogLevel, const std::string&)> output;
    return output;
}
std::function<void(LogLevel, const std::string&)>& Watcher() {
    static std::function<void(LogLevel, const std::string&)> watcher;
    return watcher;
}
std::recursive_mutex& Lock() { // the local service writes from its own threads
    static std::recursive_mutex lock;
    return lock;
}

// An error in something that runs each frame would bury all else.
bool IsRepeated(const std::string& text) {
    constexpr int Most = 3;
    static std::map<std::string, int> times;
    if (times.size() > 1000) times.clear();
    const int count = ++times[text];
    if (count == Most + 1) std::fprintf(stderr, "(no more of: %s)\n", text.c_str());
    return count > Most;
}

void Write(LogLevel level, const std::string& text) {
    const std::lock_guard lock(Lock());
    static constexpr const char* Prefixes[] = {"", "Warning: ", "Error: "};
    if (Watcher()) Watcher()(level, text);
    if (Output()) Output()(level, text);
    else if (level != LogLevel::Error || !IsRepeated(text))
        std::fprintf(stderr, "%s%s\n", Prefixes[static_cast<int>(level)], text.c_str());
}
} // namespace

void LogInfo(const std::string& text) { Write(LogLevel::Info, text); }
void LogWarning(const std::string& text) { Write(LogLevel::Warning, text); }
void LogError(const std::string& text) { Write(LogLevel::Error, text); }
void LogOnce(const std::string& text) {
    const std::lock_guard lock(Lock());
    static std::set<std::string> known;
    if (known.insert(text).second) LogWarning(text);
}
void SetLogOutput(std::function<void(LogLevel, const std::string&)> output) {
    const std::lock_guard lock(Lock());
    Output() = std::move(output);
}
void WatchLog(std::function<void(LogLevel, const std::string&)> watcher) {
    const std::lock_guard lock(Lock());
    Watcher() = std::move(watcher);
}

} // namespace engine
