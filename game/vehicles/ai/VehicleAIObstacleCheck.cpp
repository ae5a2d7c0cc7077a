#include "VehicleAIObstacleCheck.h"

#include "VehicleAISkillManager.h"
#include "engine/core/Object.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/items/ObstacleNonBreakableDynamic.h"
#include "game/race/items/ObstacleNonBreakableStatic.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>

using namespace engine;

namespace {
constexpr int CheckPointsSeen = 5, CheckPointsSeenWell = 3; // beyond these only the next obstacles count
constexpr float FarthestSquare = 50000;
constexpr float Clearance = 1;  // metres beside an obstacle
constexpr float MostAhead = 25; // metres for which a rider's heading is a fair guess on a bending road

Vec3 PlaceOf(const Obstacle& obstacle) { return obstacle.GetObject().GetWorldPose().position; }
Vec3 Across(const CheckPoint& checkPoint, float offset) {
    return checkPoint.m_cpTranform.position + checkPoint.m_cpTranform.Right() * offset;
}
} // namespace

std::optional<Vec3> VehicleAIObstacleCheck::CheckForItem() {
    m_shouldCheckWithDrivePoint = false;
    CollectObstacles();
    const Item* nearest = FindNearest(m_vehicle.GetPosition(), true);
    if (!nearest) return {};
    const Pose pose = m_vehicle.GetPose();
    const auto across = [this](Vec3 place) { return GetCurrentCP().m_verticlePlane.Distance(place); };
    const float own = across(pose.position);
    // Two bikes abreast go on to the side that they are heading for: turning back, they would hit an island's tip.
    const float ahead = std::min(glm::distance(pose.position, PlaceOf(*nearest->item)), MostAhead);
    const bool isHolding = m_vehicle.VEHICLE_UPDATER->m_isControllingTargetVehicle;
    const auto way = GetWayPast(*nearest, own, isHolding ? across(pose.ToWorld({0, 0, ahead})) : own);
    m_shouldCheckWithDrivePoint = !way;
    if (!way) return {};
    return Across(GetDrivePointCP(), *way);
}

Vec3 VehicleAIObstacleCheck::CheckObstacleWithGeneratedDP(const CheckPoint& checkPoint, Vec3 currentDP) {
    if (!std::exchange(m_shouldCheckWithDrivePoint, false)) return currentDP;
    const Item* nearest = FindNearest(currentDP, false);
    if (!nearest) return currentDP;
    const float own = checkPoint.m_verticlePlane.Distance(currentDP);
    const auto way = GetWayPast(*nearest, own, own);
    return way ? Across(checkPoint, *way) : currentDP;
}

// Poor riders overlook what costs them speed, but nobody rides into a truck: crashes would decide the race.
bool VehicleAIObstacleCheck::IsNoticed(const Obstacle& obstacle) const {
    return m_vehicle.VEHICLE_AI_SKILL_MANAGER->m_skillSetResults.m_canDodgeObstacle ||
           ObstacleScriptableObject::Get()
               .FindImpact(obstacle.m_obstacleGroupType, obstacle.m_obstacleObjectType)
               .m_shouldVehicleFallOnHit;
}

void VehicleAIObstacleCheck::CollectObstacles() {
    m_obstacles.clear();
    const CheckPoint* checkPoint = &GetCurrentCP();
    for (int i = 0; i < CheckPointsSeen; ++i, checkPoint = checkPoint->m_next.front()) {
        const std::size_t before = m_obstacles.size();
        const auto add = [&](const auto& obstacles) {
            for (const auto& obstacle : obstacles) {
                if (!IsNoticed(*obstacle)) continue;
                m_obstacles.push_back({obstacle.Get(), checkPoint});
                if (i >= CheckPointsSeenWell) return;
            }
        };
        add(checkPoint->m_staticObstaclesOnCheckPoint);
        add(checkPoint->m_runTimeDynamicObsOnCheckPoint);
        if (i >= CheckPointsSeenWell && m_obstacles.size() > before) return;
    }
}

const VehicleAIObstacleCheck::Item* VehicleAIObstacleCheck::FindNearest(Vec3 to, bool isOnlyInFront) const {
    const Item* nearest = nullptr;
    float distance = FarthestSquare;
    for (const Item& candidate : m_obstacles) {
        const Vec3 way = PlaceOf(*candidate.item) - to;
        const float square = glm::dot(way, way);
        if (square >= distance || (isOnlyInFront && !IsInFront(to + way))) continue;
        distance = square;
        nearest = &candidate;
    }
    return nearest;
}

// Where to pass an obstacle in the lane `own`: on the side where the bike will be soon, if there is road. None if the
// obstacle isn't in the way.
std::optional<float> VehicleAIObstacleCheck::GetWayPast(const Item& obstacle, float own, float soon) const {
    const float middle = obstacle.checkPoint->m_verticlePlane.Distance(PlaceOf(*obstacle.item));
    const float reach = obstacle.item->m_actualDiameter / 2 + Clearance, lower = middle - reach, upper = middle + reach;
    const float road = m_vehicle.VEHICLE_UPDATER->m_allVehicleManager.m_roadWidthFromCenter;
    if (own <= lower || own >= upper) return {};
    if (soon < middle) return lower < -road ? upper : lower;
    return upper > road ? lower : upper;
}
