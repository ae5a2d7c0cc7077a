#include "DesktopNotes.h"

#include "Device.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <gio/gio.h>

#include <cstdlib>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace engine {

bool HasDesktopBus() {
    if (std::getenv("DBUS_SESSION_BUS_ADDRESS")) return true;
    const char* folder = std::getenv("XDG_RUNTIME_DIR");
    return folder && FileExists(std::string(folder) + "/bus");
}

struct DesktopNotes::Shown {
    std::mutex lock;
    std::vector<guint32> ids; // the desktop's
};

namespace {

using Answer = std::unique_ptr<GVariant, decltype(&g_variant_unref)>;

// A desktop without notifications is no error: it is logged once.
Answer Ask(const char* method, GVariant* arguments, const char* answerType) {
    constexpr const char* Name = "org.freedesktop.Notifications";
    const Answer kept(g_variant_ref_sink(arguments), g_variant_unref);
    GError* error = nullptr;
    GVariant* answer = nullptr;
    if (GDBusConnection* bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, &error)) {
        g_dbus_connection_set_exit_on_close(bus, false); // else the game would end with the bus
        answer = g_dbus_connection_call_sync(bus, Name, "/org/freedesktop/Notifications", Name, method, arguments,
                                             G_VARIANT_TYPE(answerType), G_DBUS_CALL_FLAGS_NONE, -1, nullptr, &error);
        g_object_unref(bus);
    }
    if (error) LogOnce(std::string("The desktop shows no reminders: ") + error->message);
    g_clear_error(&error);
    return {answer, g_variant_unref};
}

} // namespace

DesktopNotes::DesktopNotes() : m_shown(std::make_shared<Shown>()) {}

void DesktopNotes::Show(const std::string& title, const std::string& text) {
    std::thread([shown = m_shown, title, text] {
        const std::lock_guard lock(shown->lock);
        constexpr guint32 New = 0;
        constexpr gint32 AsLongAsUsual = -1;
        const Answer answer = Ask("Notify",
                                  g_variant_new("(susssasa{sv}i)", GetAppInfo().name.c_str(), New, "", title.c_str(),
                                                text.c_str(), nullptr, nullptr, AsLongAsUsual),
                                  "(u)");
        guint32 id = 0;
        if (!answer) return;
        g_variant_get(answer.get(), "(u)", &id);
        shown->ids.push_back(id);
    }).detach();
}

void DesktopNotes::HideAll() {
    std::thread([shown = m_shown] {
        const std::lock_guard lock(shown->lock);
        for (const guint32 id : std::exchange(shown->ids, {})) Ask("CloseNotification", g_variant_new("(u)", id), "()");
    }).detach();
}

} // namespace engine
