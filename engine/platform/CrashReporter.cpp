#include "CrashReporter.h"

#include "OutsideServices.h"

namespace engine::CrashReporter {

namespace {
void Tell(const char* what, const OutsideServices::Values& values) {
    OutsideServices::Get().Tell("crashes", what, values);
}
} // namespace

void LogException(const std::exception& error) { Tell("caught", {{"text", error.what()}}); }
void Log(const std::string& line) { Tell("log", {{"text", line}}); }
void SetCustomKey(const std::string& key, const std::string& value) { Tell("key", {{key, value}}); }
void SetUserId(const std::string& id) { Tell("user", {{"id", id}}); }
void ReportUnhandled(const std::string& text) { Tell("unhandled", {{"text", text}}); }

} // namespace engine::CrashReporter
