#pragma once
// The gate of start-up: maintenance and forced updates hold the player, an optional update does not.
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
    // The first button, and a second one or none: then the close button is gone as well.
    void Ask(LocalizeKey title, LocalizeKey text, LocalizeKey first, const LocalizeKey* second, const char* action,
             void (ForceUpdateAndMaintenanceHandler::*answer)());
    void HandleForceUpdatePopupClicks();
    void HandleSysytemMaintanenceClicks();

    std::function<void()> m_onComplete;
};
