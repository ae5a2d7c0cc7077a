#pragma once
// Keeps the AI bikes in groups, each with a checkpoint ahead that it aims for.

class Vehicle;
struct AIGroup;

class VehicleAIGroupManager {
public:
    void ClearGroupList() {}
    void UpdateVehicleGroup() {}                                    // all bikes
    void UpdateVehicleGroup(Vehicle&) {}                            // one, by its position
    AIGroup* GetGroupToChangeTargetCheckPoint() { return nullptr; } // against whose target the player is measured
    void UpdateGroupTarget() {}                                     // moves all targets on
};
