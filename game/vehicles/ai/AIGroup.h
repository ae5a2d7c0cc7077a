#pragma once
// One group of AI bikes in a race.
#include "engine/core/Life.h"

#include <string>
#include <vector>

class CheckPoint;
class Vehicle;

struct AIGroup {
    engine::Ref<CheckPoint> m_targetCheckPoint;
    int m_targetIncrementSteps = 0;
    int m_totalAICount = 0;    // AI bikes that it has room for
    int m_currentLapCount = 0; // of its target
    std::string m_name;
    std::vector<engine::Ref<Vehicle>> m_vehicleList;
    int m_groupNumber = 0; // 1 to 3, 0 for the markers ahead and last
    bool m_isPlayerAddedInThisGroup = false;

    int TOTAL_AI_COUNT() const { return m_totalAICount + (m_isPlayerAddedInThisGroup ? 1 : 0); }
    void UpdateTargetCheckPoint(engine::Ref<CheckPoint> checkPoint) { m_targetCheckPoint = checkPoint; }
    void IncrementLapCount() { ++m_currentLapCount; }
};
