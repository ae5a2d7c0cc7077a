#include "Log.h"

#include <cstdio>
#include <set>

namespace engine {

namespace {
std::function<void(LogLevel, const std::string&)>& Output() {
    static std::function<void(LogLevel, const std::string&)> output;
    return output;
}
void Write(LogLevel level, const std::string& text) {
    static constexpr const char* Prefixes[] = {"", "Warning: ", "Error: "};
    if (Output()) Output()(level, text);
    else std::fprintf(stderr, "%s%s\n", Prefixes[static_cast<int>(level)], text.c_str());
}
} // namespace

void LogInfo(const std::string& text) { Write(LogLevel::Info, text); }
void LogWarning(const std::string& text) { Write(LogLevel::Warning, text); }
void LogError(const std::string& text) { Write(LogLevel::Error, text); }
void LogOnce(const std::string& text) {
    static std::set<std::string> known;
    if (known.insert(text).second) LogWarning(text);
}
void SetLogOutput(std::function<void(LogLevel, const std::string&)> output) { Output() = std::move(output); }

} // namespace engine
