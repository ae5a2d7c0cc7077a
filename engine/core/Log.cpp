#include "Log.h"

#include <cstdio>
#include <mutex>
#include <set>

namespace engine {

namespace {
std::function<void(LogLevel, const std::string&)>& Output() {
    static std::function<void(LogLevel, const std::string&)> output;
    return output;
}
std::recursive_mutex& Lock() { // the local service writes from its own threads
    static std::recursive_mutex lock;
    return lock;
}
void Write(LogLevel level, const std::string& text) {
    const std::lock_guard lock(Lock());
    static constexpr const char* Prefixes[] = {"", "Warning: ", "Error: "};
    if (Output()) Output()(level, text);
    else std::fprintf(stderr, "%s%s\n", Prefixes[static_cast<int>(level)], text.c_str());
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

} // namespace engine
