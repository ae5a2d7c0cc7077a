#pragma once
// Keeps the AI bikes in groups, each with a checkpoint ahead that it aims for.

struct AIGroup;

class VehicleAIGroupManager {
public:
    AIGroup* GetGroupToChangeTargetCheckPoint() { return nullptr; } // against whose target the player is measured
    void UpdateGroupTarget() {}                                     // moves all targets on
};
