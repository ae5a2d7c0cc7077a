#pragma once
// Steers an AI rider past obstacles.
#include "VehicleAIRoadItemCheckBase.h"

class Obstacle;

class VehicleAIObstacleCheck : public VehicleAIRoadItemCheckBase {
public:
    explicit VehicleAIObstacleCheck(Vehicle& vehicle) : VehicleAIRoadItemCheckBase(vehicle, 1) {}
    std::optional<engine::Vec3> CheckForItem() override;
    // A point that another wish has made, moved aside should an obstacle stand in the way there.
    engine::Vec3 CheckObstacleWithGeneratedDP(const CheckPoint& checkPoint, engine::Vec3 currentDP);

private:
    using Item = Found<const Obstacle>;
    bool IsNoticed(const Obstacle& obstacle) const;
    void CollectObstacles();
    const Item* FindNearest(engine::Vec3 to, bool isOnlyInFront) const;
    std::optional<float> GetWayPast(const Item& obstacle, float own, float soon) const;

    std::vector<Item> m_obstacles;
    bool m_shouldCheckWithDrivePoint = false; // one is ahead, beside the bike's own lane
};
