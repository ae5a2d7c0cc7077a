/*
 * The constructor builds five groups from the layout and puts all bikes into the third, so the
 * start checkpoint and the bike list must exist before it runs. Later, race positions go through
 * Place, which gives each bike a group and a rank within it, and UpdateAISkillSetOnGroup turns
 * that rank into speed and steering choices. The targets move separately, through
 * UpdateGroupTarget. Placing bikes one by one only appends to the lists, so ClearGroupList has to
 * come before each such round.
 */
#include "VehicleAIGroupManager.h"

#include "AIlGroupData.h"
#include "SkillLevelScriptableObject.h"
#include "VehicleAISkillManager.h"
#include "VehicleCombatManager.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>

namespace {
constexpr int RoomInLastGroup = 100;
constexpr float OpeningSpread = 2; // percent of speed between neighbours of a group
} // namespace

VehicleAIGroupManager::VehicleAIGroupManager(AllVehicleManager& allVehicleManager)
    : m_allVehicleManager(allVehicleManager), m_layout(allVehicleManager.m_sceneData->m_aiGroupData) {
    const AIlGroupData& layout = *m_layout;
    m_aheadAiGroup = MakeGroup("Group_Ahead", 0, layout.m_group_Ahead);
    m_aiGroup = {MakeGroup("Group_1", 1, layout.m_group_1), MakeGroup("Group_2", 2, layout.m_group_2),
                 MakeGroup("Group_3", 3, layout.m_group_3)};
    m_lastAiGroup = MakeGroup("Group_Last", 0, layout.m_group_Last);
    // Replaces the layout's number, so that ranks within this group, which takes in all the rest,
    // aren't cut off at a small room.
    m_aiGroup[2]->m_totalAICount = RoomInLastGroup;
    // Gives each bike a group before the first placement, so that the pointer is already set.
    for (const auto& vehicle : allVehicleManager.m_allVehicles) vehicle->VEHICLE_UPDATER->m_aiGroup = m_aiGroup[2];
}

VehicleAIGroupManager::Group VehicleAIGroupManager::MakeGroup(const char* name, int number,
                                                              const GroupInfo& info) const {
    const auto group = std::make_shared<AIGroup>();
    group->m_name = name;
    group->m_groupNumber = number;
    group->m_totalAICount = info.m_totalPlayerCount;
    group->m_targetIncrementSteps = std::max(info.m_targetIncrementSteps, 1); // or the player would never be behind it
    group->m_targetCheckPoint = &m_allVehicleManager.m_raceStartCheckPoint->Next(info.m_initialDistance);
    return group;
}

void VehicleAIGroupManager::ClearGroupList() {
    for (const Group& group : m_aiGroup) {
        group->m_vehicleList.clear();
        group->m_isPlayerAddedInThisGroup = false;
    }
}

void VehicleAIGroupManager::UpdateVehicleGroup() {
    // Unlike ClearGroupList this keeps the player's mark, so the player's group still has its
    // extra place while the bikes are spread.
    for (const Group& group : m_aiGroup) group->m_vehicleList.clear();
    for (const auto& vehicle : m_allVehicleManager.m_allVehicles) Place(*vehicle);
}

void VehicleAIGroupManager::UpdateVehicleGroup(Vehicle& veh) {
    Place(veh);
    // The mark widens the group only for bikes placed afterwards, so the order of calls matters:
    // with room for 3 and the player second, rank 4 still joins group 1 if it is placed after the
    // player, but group 2 if before.
    if (&veh == m_allVehicleManager.m_playerVehicle) veh.VEHICLE_UPDATER->m_aiGroup->m_isPlayerAddedInThisGroup = true;
}

void VehicleAIGroupManager::Place(Vehicle& veh) {
    VehicleUpdater& hub = *veh.VEHICLE_UPDATER;
    std::size_t index = 0;
    for (int room = 0; index < 2; ++index) {
        // Room adds up from the front: with 3 and 3 places, ranks 1 to 3 go to the first group, 4
        // to 6 to the second. Later ranks run out of the loop into the third, whose room isn't
        // tested.
        room += m_aiGroup[index]->TOTAL_AI_COUNT();
        if (room >= hub.m_currentPosRank) break;
    }
    hub.m_aiGroup = m_aiGroup[index];
    hub.m_vehicleRankInGroup = GetVehicleRankInGroup(hub.m_currentPosRank, index);
    m_aiGroup[index]->m_vehicleList.push_back(&veh);
}

int VehicleAIGroupManager::GetVehicleRankInGroup(int vehPosRank, std::size_t groupIndex) const {
    // Takes off the places of the groups in front: rank 5 behind a group of 3 is second in its
    // own. A result outside the group, such as from rank 0, counts as its last place.
    for (std::size_t i = 0; i < groupIndex; ++i) vehPosRank -= m_aiGroup[i]->TOTAL_AI_COUNT();
    const int count = m_aiGroup[groupIndex]->TOTAL_AI_COUNT();
    return vehPosRank >= 1 && vehPosRank <= count ? vehPosRank : count;
}

// ---- The targets.

AIGroup* VehicleAIGroupManager::GetGroupToChangeTargetCheckPoint() {
    const float progress = m_allVehicleManager.m_vehicleCombatManager->m_playerProgressPercentage;
    const auto& conditions = m_layout->m_targetChangeCondition;
    // The first match wins, so the conditions must be in rising order: with 50 and 100, a progress
    // of 60 picks the second. Beyond the last one, group 2 serves.
    const auto found = std::ranges::find_if(conditions, [progress](const GroupTargetChangeCondition& condition) {
        return condition.m_playerProgressPercentage >= progress;
    });
    return &GetGroupForGroupType(found == conditions.end() ? GROUP_TYPE::eGROUP_2 : found->m_groupTarget);
}

AIGroup& VehicleAIGroupManager::GetGroupForGroupType(GROUP_TYPE gType) const {
    switch (gType) {
    case GROUP_TYPE::eGROUP_AHEAD_OFFSET: return *m_aheadAiGroup;
    case GROUP_TYPE::eGROUP_1: return *m_aiGroup[0];
    case GROUP_TYPE::eGROUP_3: return *m_aiGroup[2];
    case GROUP_TYPE::eGROUP_LAST_OFFSET: return *m_lastAiGroup;
    default: return *m_aiGroup[1];
    }
}

void VehicleAIGroupManager::UpdateGroupTarget() {
    for (const Group& group : {m_aiGroup[0], m_aiGroup[1], m_aiGroup[2], m_aheadAiGroup, m_lastAiGroup})
        for (int step = 0; step < group->m_targetIncrementSteps; ++step) {
            // Moves one checkpoint at a time so that passing the start is noticed: five steps from
            // two checkpoints before it add a lap and end three beyond it.
            group->UpdateTargetCheckPoint(&group->m_targetCheckPoint->Next());
            if (group->m_targetCheckPoint == m_allVehicleManager.m_raceStartCheckPoint) group->IncrementLapCount();
        }
}

void VehicleAIGroupManager::UpdateAISkillSetOnGroup(int groupNumber, Vehicle& veh) const {
    const SkillLevelScriptableObject& levels = *m_allVehicleManager.m_skillLevels;
    float percent = groupNumber == 1   ? levels.m_rubbertbandPercentageGroupOne
                    : groupNumber == 2 ? levels.m_rubbertbandPercentageGroupTwo
                                       : levels.m_rubbertbandPercentageGroupThree;
    const int rank = veh.VEHICLE_UPDATER->m_vehicleRankInGroup;
    // With 10 percent for the group, ranks 1, 2 and 3 get 12, 10 and 8, which spreads them out. At
    // a top speed of 50 that adds 6, 5 and 4.
    if (rank == 1) percent += OpeningSpread;
    else if (rank != 2) percent -= OpeningSpread;
    SkillSetResults& results = veh.VEHICLE_AI_SKILL_MANAGER->m_skillSetResults;
    results.m_pathfollowType = rank == 1 ? PATH_FOLLOW_TYPE::eFollowDrivePoint : PATH_FOLLOW_TYPE::eFollowOffset;
    // The floor of 0 keeps a small percentage, less the spread, from slowing the bike below its
    // own top speed.
    results.m_rubbertBandSpeed = std::max(percent, 0.0f) / 100 * veh.m_maxSpeed;
    results.m_canTurnFast = groupNumber == 1 || groupNumber == 2;
}
