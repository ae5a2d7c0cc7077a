#pragma once
// Stops the start-up during maintenance or when an update is forced; an optional update can be skipped.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>

enum class LocalizeKey : int;

class ForceUpdateAndMaintenanceHandler : public engine::Component {
public:
    static inline engine::Ref<ForceUpdateAndMaintenanceHandler> Instance;

    bool mIsForceUpdate = false;
    bool mIsUpdateSkippable = true;
    bool mIsUnderMaintenance = false;

    void HandleForceUpdate(std::function<void()> onComplete);
    void CheckSystemMaintainence();

    void OnCreate() override;

private:
    // Shows a popup with one or two buttons. Without a second one there is no close button either.
    void Ask(LocalizeKey title, LocalizeKey text, LocalizeKey first, const LocalizeKey* second, const char* action,
             void (ForceUpdateAndMaintenanceHandler::*answer)());
    void HandleForceUpdatePopupClicks();
    void HandleSysytemMaintanenceClicks();

    std::function<void()> m_onComplete;
};
