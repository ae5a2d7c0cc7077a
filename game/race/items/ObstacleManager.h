#pragma once
// Keeps the road around the player furnished with the race's obstacles and ramps: a window of checkpoints moves with
// the player, and what is left behind is used again ahead.
#include "SO_ObstacleInfo.h"
#include "engine/core/Life.h"

#include <deque>
#include <map>
#include <memory>

class AllVehicleManager;
class CheckPoint;
class Obstacle;
class TrackRamp;
struct SO_ObstaclesInfoID;

class ObstacleManager : public engine::Living {
public:
    explicit ObstacleManager(AllVehicleManager& manager);
    void OnCustomDisable(); // the race is taken down
    void DisbaleEnableAllStaticObs(bool val);

private:
    using Values = SO_ObstacleInfo::ObstacleValues;
    template <class T>
    using Pool = std::map<std::string, std::deque<engine::Ref<T>>>; // hidden ones by template

    void ReadPlaces();
    void Initialize();
    void FollowPlayer();
    void ClearTheWay();
    void Move(bool isAhead);
    void PlaceAt(CheckPoint& checkPoint);
    void PoolAt(CheckPoint& checkPoint);
    template <class T>
    T* Take(Pool<T>& pool, const Values& values);

    AllVehicleManager& m_manager;
    std::shared_ptr<const SO_ObstaclesInfoID> obstacleInfoSO;
    SO_ObstacleInfo::ModeBasedObstacleValues modeObstacleInfo;
    Pool<Obstacle> obstaclePool;
    Pool<TrackRamp> rampPool;
    // The window's ends, and the player's checkpoint that they belong to.
    engine::Ref<CheckPoint> m_obstaclePoolFrontCP, m_obstaclePoolBackCP, m_middle;
};
