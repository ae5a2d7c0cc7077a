#include "Files.h"
#include "Preferences.h"
#include "engine/core/Log.h"
#include "engine/platform/DesktopNotes.h"
#include "engine/platform/Device.h"

#include <libsecret/secret.h>

#include <functional>
#include <future>
#include <map>
#include <thread>

namespace engine {

namespace {

std::map<std::string, std::string> s_memory;
bool s_usesDesktop = false;

const SecretSchema* Schema() {
    static const SecretSchema schema = [] {
        SecretSchema made{};
        made.name = GetAppInfo().id.c_str();
        made.attributes[0] = {"name", SECRET_SCHEMA_ATTRIBUTE_STRING};
        made.attributes[1] = {"profile", SECRET_SCHEMA_ATTRIBUTE_STRING}; // players' folders have their own secrets
        return made;
    }();
    return &schema;
}

// The desktop's service may ask the player for a password or never answer. It gets three seconds; after
// that, or after an error, the rest of the run does without it.
template <class Call>
void AskDesktop(Call call) {
    if (!s_usesDesktop) return;
    const std::shared_ptr<GCancellable> cancel(g_cancellable_new(), g_object_unref);
    std::packaged_task<bool()> task([call = std::move(call), cancel] {
        GError* error = nullptr;
        call(cancel.get(), &error);
        const bool isDone = !error;
        g_clear_error(&error);
        return isDone;
    });
    std::future<bool> isDone = task.get_future();
    std::thread(std::move(task)).detach();
    if (isDone.wait_for(std::chrono::seconds(3)) == std::future_status::ready && isDone.get()) return;
    g_cancellable_cancel(cancel.get());
    s_usesDesktop = false;
    LogWarning("The desktop's secret store does not answer: logins are kept for this run only.");
}

} // namespace

void Secrets::UseDesktop() { s_usesDesktop = HasDesktopBus(); }

std::string Secrets::Get(const std::string& name) {
    if (const auto it = s_memory.find(name); it != s_memory.end()) return it->second;
    const auto found = std::make_shared<std::string>(); // a late answer may outlive this call
    AskDesktop([name, found, profile = DataFolder()](GCancellable* cancel, GError** error) {
        gchar* value = secret_password_lookup_sync(Schema(), cancel, error, "name", name.c_str(), "profile",
                                                   profile.c_str(), nullptr);
        if (value) *found = value;
        secret_password_free(value);
    });
    if (s_usesDesktop) s_memory[name] = *found;
    return s_usesDesktop ? *found : "";
}

void Secrets::Set(const std::string& name, const std::string& value) {
    s_memory[name] = value;
    AskDesktop([name, value, profile = DataFolder()](GCancellable* cancel, GError** error) {
        const std::string label = GetAppInfo().name + ": " + name;
        secret_password_store_sync(Schema(), SECRET_COLLECTION_DEFAULT, label.c_str(), value.c_str(), cancel, error,
                                   "name", name.c_str(), "profile", profile.c_str(), nullptr);
    });
}

void Secrets::Delete(const std::string& name) {
    s_memory.erase(name);
    AskDesktop([name, profile = DataFolder()](GCancellable* cancel, GError** error) {
        secret_password_clear_sync(Schema(), cancel, error, "name", name.c_str(), "profile", profile.c_str(), nullptr);
    });
}

} // namespace engine
