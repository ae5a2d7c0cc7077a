#pragma once
// Keeps the AI bikes in packs around the player: three groups by race position, each with a checkpoint ahead that
// moves on with the player. How far a bike is from its group's target decides how well it rides.
#include "AIGroup.h"

#include <array>
#include <memory>

class AllVehicleManager;
enum class GROUP_TYPE : int;
struct AIlGroupData;
struct GroupInfo;

class VehicleAIGroupManager {
public:
    explicit VehicleAIGroupManager(AllVehicleManager& allVehicleManager);

    void ClearGroupList();
    void UpdateVehicleGroup();                   // all bikes
    void UpdateVehicleGroup(Vehicle& veh);       // one, by its position
    AIGroup* GetGroupToChangeTargetCheckPoint(); // against whose target the player is measured
    void UpdateGroupTarget();                    // moves all targets on
    // In the opening seconds a bike's rank within its group decides how well it rides.
    void UpdateAISkillSetOnGroup(int groupNumber, Vehicle& veh) const;

private:
    using Group = std::shared_ptr<AIGroup>;
    Group MakeGroup(const char* name, int number, const GroupInfo& info) const;
    void Place(Vehicle& veh);
    int GetVehicleRankInGroup(int vehPosRank, std::size_t groupIndex) const;
    AIGroup& GetGroupForGroupType(GROUP_TYPE gType) const;

    AllVehicleManager& m_allVehicleManager;
    std::shared_ptr<const AIlGroupData> m_layout;
    Group m_aheadAiGroup, m_lastAiGroup; // hold no bikes: marks to measure the player against
    std::array<Group, 3> m_aiGroup;
};
