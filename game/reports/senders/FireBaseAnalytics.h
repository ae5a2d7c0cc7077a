#pragma once
// The game's wrapper of an outside analytics service. No events go to it until it is ready; then it reports this launch
// by itself.
#include "engine/core/Component.h"
#include "engine/platform/OutsideServices.h"

class FireBaseAnalytics : public engine::Component {
public:
    using Parameters = engine::OutsideServices::Values;

    static inline engine::Ref<FireBaseAnalytics> sInstance;
    static FireBaseAnalytics& Instance(); // made at its first use

    bool isFirebaseInitailzed = false;
    void LogEvent(const std::string& name, const Parameters& parameters = {});
    void AnalyticsEvent(const std::string& name) { LogEvent(name); }

    void ResetAnalyticsData();         // the service forgets this installation
    void DisplayAnalyticsInstanceId(); // in the log: by it the service's own pages find this installation

    // Samples, to see what the service makes of its own kinds of events.
    void AnalyticsLogin() { LogEvent("login"); }
    void AnalyticsProgress() { LogEvent("progress", {{"percent", "0.4"}}); }
    void AnalyticsScore() { LogEvent("post_score", {{"score", "42"}}); }
    void AnalyticsGroupJoin() { LogEvent("join_group", {{"group_id", "spoon_welders"}}); }
    void AnalyticsLevelUp() {
        LogEvent("level_up", {{"level", "5"}, {"character", "mrspoon"}, {"hit_accuracy", "3.14"}});
    }

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Routine Start();
    void InitializeFirebase();
    void ReportLaunch(bool isFirstLaunch, bool isUpdated);
};
