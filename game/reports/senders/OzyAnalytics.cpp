#include "OzyAnalytics.h"

#include "Identity.h"
#include "PostQueue.h"
#include "engine/core/Json.h"
#include "engine/core/PerRun.h"
#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/backend/ozyx/OzyAnalyticsSetting.h"
#include "game/backend/ozyx/OzyLog.h"

#include <regex>

using engine::DateTime;

namespace OzyX {

namespace {

constexpr double SecondsBeforeSession = 5;
constexpr std::size_t ValueCount = 20;

using Form = std::vector<std::pair<std::string, std::string>>;

std::string WriteTime() { return DateTime::LocalNow().ToText("yyyy-MM-dd HH:mm:ss"); }

// It outlives the run: the last events leave when everything else has ended.
void Post(const std::string& address, const Form& form) {
    static PostQueue queue;
    queue.Add({.verb = "POST",
               .address = address,
               .headers = {{"Content-Type", "application/x-www-form-urlencoded"},
                           {"Authorization", OzyAnalyticsSetting::Key()}},
               .body = engine::MakeForm(form),
               .seconds = static_cast<double>(OzyXSetting::Instance().TimeOut)});
}

OzyAnalytics::Result Describe(const Form& form) {
    OzyAnalytics::Result result;
    engine::Table<std::string> fields;
    for (const auto& [name, value] : form) {
        result.message += "[" + name + " : " + value + "]  ";
        fields[name] = value;
    }
    result.json = engine::ToJson(fields);
    return result;
}

} // namespace

OzyAnalytics& OzyAnalytics::Instance() { return FindOrMake(sInstance, "OzyAnalytics"); }

void OzyAnalytics::OnCreate() { ClaimInstance(sInstance); }
void OzyAnalytics::OnStart() { InitAnalytic(); }
void OzyAnalytics::InitAnalytic() { Invoke(&OzyAnalytics::StartSession, SecondsBeforeSession); }

const std::string& OzyAnalytics::UniqueAnalyticssessionId() {
    struct Session {
        std::string id = DateTime::UtcNow().ToText("yyyyMMddHHmmss");
    };
    return engine::OfThisRun<Session>().id;
}

void OzyAnalytics::StartSession() {
    const engine::Device& device = engine::GetDevice();
    const engine::AppInfo& game = engine::GetAppInfo();
    Post(OzyAnalyticsSetting::SessionURL(), {{"time_stamp", WriteTime()},
                                             {"device_id", ReportedDevice()},
                                             {"session_id", UniqueAnalyticssessionId()},
                                             {"user_code", "undefined"},
                                             {"city", "Removed Facility"},
                                             {"country", "Removed Facility"},
                                             {"make_model", device.model},
                                             {"os", device.systemFamily},
                                             {"language", device.language},
                                             {"os_version", ShortenSystem(device.system)},
                                             {"game_id", game.id},
                                             {"game_version", game.version},
                                             {"source_of_acquisition", ""}});
}

void OzyAnalytics::LogEvent(const std::vector<std::string>& parameters,
                            const std::function<void(const Result&)>& onComplete) {
    if (parameters.size() <= ValueCount || parameters[0].empty())
        return OzyLog::LogError("An event needs a name and " + std::to_string(ValueCount) + " values.");
    const engine::AppInfo& game = engine::GetAppInfo();
    Form form{{"event_name", parameters[0]},
              {"time_stamp", WriteTime()},
              {"device_id", ReportedDevice()},
              {"session_id", UniqueAnalyticssessionId()},
              {"user_code", "23"},
              {"game_id", game.id},
              {"game_version", game.version}};
    for (std::size_t i = 1; i <= ValueCount; ++i) form.emplace_back("param" + std::to_string(i), parameters[i]);
    form.emplace_back("advid", "ad_vendor_id_123");
    if (onComplete) onComplete(Describe(form));
    Post(OzyAnalyticsSetting::EventURL(), form);
}

std::string ShortenSystem(const std::string& system) {
    static const std::regex brackets(R"(\([^)]*\))");
    return engine::Trim(std::regex_replace(system, brackets, ""));
}

} // namespace OzyX
