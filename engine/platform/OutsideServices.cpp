/*
 * Records what the game reports to outside services as lines of JSON in a file, and makes up the
 * ids and tokens that such services would hand out. The settings are read once, at construction;
 * the installation's id lives in the preferences and is shared by all services.
 */
#include "OutsideServices.h"

#include "engine/core/Json.h"
#include "engine/core/PerRun.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Settings.h"

#include <filesystem>

namespace engine {

namespace {
constexpr const char* InstanceId = "OutsideInstanceId"; // a preference
struct Line {
    std::string service, what;
    Table<std::string> values;
    FIELDS(service, what, values)
};
} // namespace

OutsideServices& OutsideServices::Get() { return OfThisRun<OutsideServices>(); }

OutsideServices::OutsideServices() : m_settings(LoadSettings<Settings>("OutsideServices")) {}

void OutsideServices::Start(const std::string& service, const std::string& key, const std::string& secret) const {
    Tell(service, "start", {{"has_key", key.empty() && secret.empty() ? "False" : "True"}});
}

void OutsideServices::Tell(const std::string& service, const std::string& what, const Values& values) const {
    if (m_settings.file.empty()) return;
    Line line{service, what, {}};
    for (const auto& [name, value] : values) line.values[name] = value;
    // An absolute file name replaces the folder when joined with /.
    AppendFile(std::filesystem::path(DataFolder()) / m_settings.file, ToJson(line) + '\n');
}

std::string OutsideServices::GetInstanceId() {
    Preferences& preferences = Preferences::Get();
    if (!preferences.Has(InstanceId)) preferences.SetText(InstanceId, RandomKey());
    return preferences.GetText(InstanceId);
}

void OutsideServices::Forget(const std::string& service) const {
    Tell(service, "forget");
    // The next GetInstanceId makes a new id, for the other services too.
    Preferences::Get().Delete(InstanceId);
}

void OutsideServices::HearPushToken(const Living* owner, std::function<void(const std::string&)> onToken) {
    // Added before the raise, so the new listener gets a token at once; earlier listeners get the
    // new one as well.
    m_onPushToken.Add(owner, std::move(onToken));
    RenewPushToken();
}

void OutsideServices::RenewPushToken() const { m_onPushToken.Raise(RandomKey()); }

} // namespace engine
