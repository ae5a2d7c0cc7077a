#pragma once
// Decides from the master configuration whether this build must or may be updated, and whether the game is closed
// for maintenance.
#include "MasterConfigResponseData.h"

namespace OzyX {

enum class UpdateStatus { NoUpdate = 0, SoftUpdate = 1, ForceUpdate = 2 };
enum class SystemMaintenanceStatus { NotUnderMaintenance = 0, UnderMaintenance = 1 };

class MasterConfigHandler {
public:
    void CheckForceUpdateAndMaintenence(const MasterConfigResponseData::Data& aData);
    UpdateStatus GetUpdateStatus() const;
    SystemMaintenanceStatus GetSystemMaintenanceStatus() const;

    FuConfig m_update; // of this platform; empty where the configuration has none
    SumConfig m_maintenance;
    bool isForceUpdateEnabled = false; // there is an update
    bool isUpdateSkippable = false;
};

} // namespace OzyX
