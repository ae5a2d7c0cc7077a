#pragma once
// A gate across the road. Its object is rolled by 180 degrees about the way ahead: its right points to the
// left of travel and its up points down. Never copy its rotation onto a bike. It stands just inside the line where
// racers enter its area: their distance to it grows as they pass, and a bike that respawns there is inside.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <array>
#include <vector>

class Obstacle;
class ObstacleNonBreakableDynamic;
class ObstacleNonBreakableStatic;
class PickUps;
class TrackRamp;

class CheckPoint : public engine::Component {
public:
    static constexpr float InsideLine = 1; // metres

    // The main route; every checkpoint has at least one of each.
    std::vector<engine::Ref<CheckPoint>> m_next, m_previous;
    engine::Pose m_drivePoint; // where the racing line passes
    // Corners on the road: back left, back right, front left, front right. Racers come from the back.
    std::array<engine::Vec3, 4> m_vertices{};
    std::vector<engine::Vec3> m_pointInsidePolyVertices; // pairs across the road, from the back: left, right

    engine::Plane m_horizontalPlane;         // the road
    engine::Plane m_verticlePlane;           // along the road's middle; positive to the left of travel
    engine::Plane m_drivePointVerticlePlane; // through this and the next drive point, likewise
    int m_obstacleCPIndex = 0;               // place in the track's list
    int m_listIndex = 0;                     // order along the track
    int m_ingameListIndex = 0;               // order counted from the race's start
    engine::Pose m_cpTranform;               // the object's pose in the world
    bool m_dontRespawnHere = false;
    bool m_enableAIBoostBest = false, m_enableAIBoostWorst = false;

    std::vector<engine::Ref<ObstacleNonBreakableStatic>> m_staticObstaclesOnCheckPoint;
    std::vector<engine::Ref<ObstacleNonBreakableDynamic>> m_runTimeDynamicObsOnCheckPoint;
    std::vector<engine::Ref<Obstacle>> m_allObstaclesOnCheckPoint;
    std::vector<engine::Ref<TrackRamp>> m_allRampOnCheckPoint;
    std::vector<engine::Ref<PickUps>> m_allPickUpsOnCheckPoint;

    CheckPoint& Next(int steps = 1); // along the main route
    CheckPoint& Previous(int steps = 1);
    bool IsInside(engine::Vec3 point) const; // heights ignored
    engine::Vec3 GetForward() const { return m_cpTranform.Forward(); }
    // Where something that is put back on the track stands: this much above the road, facing along it.
    engine::Pose GetPlace(float height) const;

    void Prepare(); // works out planes and poses; the links and corners must be in place
    void Reverse(int newListIndex);
};
