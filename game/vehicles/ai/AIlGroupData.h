#pragma once
// How AI riders are spread over groups that each keep to a moving target on the track.
#include "engine/core/Fields.h"
#include "game/vehicles/VehicleEnums.h"

#include <vector>

struct GroupInfo {
    int m_totalPlayerCount = 3;     // AI bikes that it has room for
    int m_targetIncrementSteps = 5; // checkpoints that its target moves at a time
    int m_initialDistance = 5;      // checkpoints from the start to its first target
    FIELDS(m_totalPlayerCount, m_targetIncrementSteps, m_initialDistance)
};

struct GroupTargetChangeCondition {
    float m_playerProgressPercentage = 100; // up to here the player is measured against this group's target
    GROUP_TYPE m_groupTarget = GROUP_TYPE::eGROUP_2;
    FIELDS(m_playerProgressPercentage, m_groupTarget)
};

struct AIlGroupData {
    GroupInfo m_group_Ahead, m_group_1{3, 5, 15}, m_group_2{3, 5, 10}, m_group_3{100, 5, 5}, m_group_Last;
    std::vector<GroupTargetChangeCondition> m_targetChangeCondition{{}};
    FIELDS(m_group_Ahead, m_group_1, m_group_2, m_group_3, m_group_Last, m_targetChangeCondition)
};
