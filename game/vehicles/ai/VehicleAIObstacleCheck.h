#pragma once
// Steers an AI rider past obstacles.
#include "VehicleAIRoadItemCheckBase.h"

class Obstacle;

class VehicleAIObstacleCheck : public VehicleAIRoadItemCheckBase {
public:
    explicit VehicleAIObstacleCheck(Vehicle& vehicle) : VehicleAIRoadItemCheckBase(vehicle, 1) {}
    std::optional<engine::Vec3> CheckForItem() override;
    // Moves a point that was chosen for another reason out of an obstacle's way.
    engine::Vec3 CheckObstacleWithGeneratedDP(const CheckPoint& checkPoint, engine::Vec3 currentDP);

private:
    using Item = Found<const Obstacle>;
    bool IsNoticed(const Obstacle& obstacle) const;
    void CollectObstacles();
    const Item* FindNearest(engine::Vec3 to, bool isOnlyInFront) const;
    std::optional<float> GetWayPast(const Item& obstacle, float own, float soon) const;

    std::vector<Item> m_obstacles;
    bool m_shouldCheckWithDrivePoint = false; // an obstacle is ahead, but not in the bike's lane
};
