#pragma once
// Stands in for outside services for analytics, crash reports and messages. It takes the same reports, and writes them
// to a file if the settings name one. A port puts the real ones in its place.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {

class OutsideServices {
public:
    using Values = std::vector<std::pair<std::string, std::string>>;

    static OutsideServices& Get();
    OutsideServices();
    // The keys are never written down, only whether there are any.
    void Start(const std::string& service, const std::string& key, const std::string& secret = {}) const;
    void Tell(const std::string& service, const std::string& what, const Values& values = {}) const;
    bool AreAvailable() const { return m_settings.areAvailable; }      // on this device
    double GetStartSeconds() const { return m_settings.startSeconds; } // until that is known

    // The id by which the services know this installation. Forget ends it.
    static std::string GetInstanceId();
    void Forget(const std::string& service) const;
    // What made the player install the game, as JSON; empty if unknown.
    std::string GetInstallSource() const { return AreAvailable() ? R"({"source":"organic"})" : ""; }

    // The address of this device for push messages. The service may replace it at any time.
    void HearPushToken(const Living* owner, std::function<void(const std::string&)> onToken);
    void RenewPushToken() const;

private:
    struct Settings {
        std::string file; // a line of JSON for each report; in the player's folder unless it is a whole path
        bool areAvailable = true;
        float startSeconds = 0;
        FIELDS(file, areAvailable, startSeconds)
    };
    Settings m_settings;
    Event<const std::string&> m_onPushToken;
};

} // namespace engine
