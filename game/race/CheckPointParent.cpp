#include "CheckPointParent.h"

#include "AllVehicleManager.h"
#include "CheckPoint.h"
#include "engine/core/Log.h"
#include "engine/physics/Ground.h"
#include "game/tracks/TrackLine.h"
#include "items/ObstacleNonBreakableStatic.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
// A respawning bike rides up from behind the checkpoint, where the camera stands as well.
bool IsRightAfterIsland(CheckPoint& checkPoint) {
    return std::ranges::any_of(checkPoint.Previous().m_staticObstaclesOnCheckPoint, [&](const auto& obstacle) {
        const Vec3 place = obstacle->GetObject().GetWorldPose().position;
        return std::abs(checkPoint.m_verticlePlane.Distance(place)) < obstacle->m_actualDiameter / 2;
    });
}

// A high road goes on for some checkpoints behind the one that knows its ramp.
bool IsBuried(const CheckPoint& checkPoint) {
    constexpr float Highest = 3, Least = 0.5f; // metres
    const Vec3 place = checkPoint.GetObject().GetWorldPose().position;
    GroundHit ground;
    return FindGround(place + Vec3(0, Highest, 0), place, ground) && ground.point.y > place.y + Least;
}
} // namespace

void CheckPointParent::Initialise(AllVehicleManager& manager) {
    const SceneClassDataParameters& rules = manager.m_sceneData->sceneDataParameter;
    if (rules.isReverseTrack) ReverseTrack();
    const int count = static_cast<int>(m_checkPointsList.size());
    int start = rules.startCPIndex;
    if (start < 0 || start >= count) {
        LogWarning("the race starts at checkpoint " + std::to_string(start) + " of " + std::to_string(count) +
                   ": taking the first");
        start = 0;
    }
    for (int index = 0; index < count; ++index) {
        CheckPoint& checkPoint = *m_checkPointsList[static_cast<std::size_t>(index)];
        checkPoint.m_obstacleCPIndex = index;
        checkPoint.Prepare();
        checkPoint.m_dontRespawnHere = !checkPoint.m_staticObstaclesOnCheckPoint.empty() || IsRampForCP(checkPoint) ||
                                       IsRightAfterIsland(checkPoint) || IsBuried(checkPoint);
        if (index == start) manager.m_raceStartCheckPoint = &checkPoint;
        if (index == rules.endCPIndex && index != start && rules.raceModeType != RACE_MODE_TYPES::eTIME_BASED)
            manager.m_raceEndCheckPoint = &checkPoint;
    }
}

void CheckPointParent::ReverseTrack() {
    const int count = static_cast<int>(m_checkPointsList.size());
    for (int i = 0; i < count; ++i) m_checkPointsList[static_cast<std::size_t>(i)]->Reverse(count - 1 - i);
}

RoadPlace CheckPointParent::GetPlace(float along, float right) const {
    const float length = m_line->GetLength(), count = static_cast<float>(m_checkPointsList.size());
    along -= std::floor(along / length) * length;
    const auto index = static_cast<std::size_t>(along / length * count) % m_checkPointsList.size();
    CheckPoint& checkPoint = *m_checkPointsList[index];
    Vec3 ahead = m_line->Forward(along);
    if (glm::dot(ahead, checkPoint.GetForward()) < 0) ahead = -ahead; // the track is reversed
    return {&checkPoint, {m_line->At(along, right), LookRotation(ahead, m_line->Up(along))}};
}

bool CheckPointParent::IsRampForCP(CheckPoint& cp) const {
    return !cp.m_allRampOnCheckPoint.empty() || !cp.Previous().m_allRampOnCheckPoint.empty() ||
           !cp.Next().m_allRampOnCheckPoint.empty();
}
