#pragma once
// Stands in for the services of others that are told what players do. It takes what they would, and writes it down
// where the settings name a file. A port puts the real ones in its place.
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
    double GetStartSeconds() const { return m_settings.startSeconds; } // until they can say so

    // What the services know this installation by, until it asks to be forgotten.
    static std::string GetInstanceId();
    void Forget(const std::string& service) const;
    // What brought the player here, as JSON; none when they cannot say.
    std::string GetInstallSource() const { return AreAvailable() ? R"({"source":"organic"})" : ""; }

    // The token by which messages find this device. The service gives another one when it likes.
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
