#pragma once
// The game's wrapper of an outside analytics service. Until it is ready it takes no events: then it has told of this
// launch by itself.
#include "engine/core/Component.h"
#include "engine/platform/OutsideServices.h"

class FireBaseAnalytics : public engine::Component {
public:
    using Parameters = engine::OutsideServices::Values;

    static inline engine::Ref<FireBaseAnalytics> sInstance;
    static FireBaseAnalytics& Instance(); // made at its first use

    bool isFirebaseInitailzed = false;
    void LogEvent(const std::string& name, const Parameters& parameters = {});

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Routine Start();
    void InitializeFirebase();
    void ReportLaunch(bool isFirstLaunch, bool isUpdated);
};
