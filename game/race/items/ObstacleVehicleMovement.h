#pragma once
// One vehicle that ObstacleVehicleManager sends out. It drives until it reaches its destination or an obstacle in
// its lane, or the player has left it behind.
#include "ObstacleVehicle.h"

class ObstacleVehicleManager;

class ObstacleVehicleMovement : public ObstacleVehicle {
public:
    int m_resetCPOffsetFromPlayer = 4; // checkpoints behind the player at which it returns to the pool
    float m_brakeDuration = 1.2f;      // seconds, after a hit
    engine::Ref<CheckPoint> m_destinationCheckPoint;

    void Initialize(ObstacleVehicleManager& manager, AllVehicleManager& race, CheckPoint& start,
                    const SpawnPointContainer& container);
    void UpdateVehicleMovement();
    void ResetOnDisable(); // it rests in the pool

    void OnContactBegin(const engine::Contact& contact) override;

private:
    bool HasReachedDestination();
    bool IsLaneBlocked() const;
    void Brake(bool isOn);
    void Stop();

    ObstacleVehicleManager* m_manager = nullptr;
    engine::Ref<CheckPoint> m_playerLastCP;
    DYNAMIC_OBSTACLE_COLLISION_BEHAVE m_collisionBehave = DYNAMIC_OBSTACLE_COLLISION_BEHAVE::NONE;
    SIDE m_collisionSide = SIDE::eRIGHT_SIDE;
    float m_brakeCooldownTime = 0;
    bool m_isStopMovemnt = false, m_isDistinationPointReached = false;
};
