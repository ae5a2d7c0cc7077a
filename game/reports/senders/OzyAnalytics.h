#pragma once
// Reports each run and each event to our own server.
#include "engine/core/Component.h"

namespace OzyX {

class OzyAnalytics : public engine::Component {
public:
    static inline engine::Ref<OzyAnalytics> sInstance;
    static OzyAnalytics& Instance(); // made at its first use

    struct Result {
        bool isSuccess = false; // always false: not sent yet
        std::string message;    // every field, for people
        std::string json;       // and for programs
    };
    // The event's name and its 20 values. Calls back before anything is sent.
    void LogEvent(const std::vector<std::string>& parameters,
                  const std::function<void(const Result&)>& onComplete = {});
    void InitAnalytic();                                  // reports this run after some seconds
    static const std::string& UniqueAnalyticssessionId(); // the same for the whole run

    void OnCreate() override;
    void OnStart() override;

private:
    void StartSession();
};

// The description without what stands in brackets: "Android OS 12".
std::string ShortenSystem(const std::string& system);

} // namespace OzyX
