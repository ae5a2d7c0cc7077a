#pragma once
// The traffic on a track: vehicles set off as the player gets to certain checkpoints, and rest in a pool between.
#include "DynamicVehicleDataScriptableObject.h"
#include "engine/core/Component.h"

class AllVehicleManager;
class CheckPoint;
class ObstacleVehicleMovement;
class VehicleUpdater;

class ObstacleVehicleManager : public engine::Component {
public:
    void Initialize(AllVehicleManager& manager);
    void UpdateObstacleManager(); // once in each step of the race
    void OnPlayerCheckPointChange(CheckPoint* playerCP);
    void ReachedDistinationPoint(ObstacleVehicleMovement& vehicle); // back into the pool
    // Whether one is in the way of a bike that was just put back. The player's way is cleared instead.
    bool VehicleRespawnCollisionCheck(const VehicleUpdater& bike);

    void DisableAllDynamicObstaclesAndStopRespawn(bool val); // false: the level's traffic comes back

    std::vector<engine::Ref<ObstacleVehicleMovement>> m_freeObstacleVehicles, m_activeObstacleVehicles;

    void OnEnable() override;

private:
    struct Order {
        float wait;
        DYNAMIC_OBSTACLS_TYPES type;
        engine::Ref<CheckPoint> trigger;
        const SpawnPointContainer* container;
    };
    void OnRacePause();
    void OnRaceResume();
    void OnPlayerGameOver();
    void Spawn(const Order& order);
    ObstacleVehicleMovement& Take(DYNAMIC_OBSTACLS_TYPES type);
    ObstacleVehicleMovement& Make(DYNAMIC_OBSTACLS_TYPES type);
    bool IsFree(CheckPoint& checkPoint, bool isOpposite) const;

    AllVehicleManager* m_manager = nullptr;
    std::shared_ptr<const DynamicVehicleDataScriptableObject> m_dynamicVehicleObstacleData; // never null
    engine::Ref<engine::Object> m_obstacleParent;
    std::vector<Order> m_orders;
};
