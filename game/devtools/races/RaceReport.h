#pragma once
// For races without a window: prints tables of all racers' results at the end.
#include "engine/core/Component.h"

#include <vector>

class AllVehicleManager;
class Vehicle;

class RaceReport : public engine::Component {
public:
    void OnEnable() override;
    void OnPhysicsStep() override;

private:
    struct Ride {
        float metres = 0, topSpeed = 0, seconds = 0, companySeconds = 0, lockedSeconds = 0, meleeSeconds = 0;
        int checkPoint = 0, knockDowns = 0, moves = 0;
        bool isDown = false, isMoving = false;
        float busySeconds = 0, longestBusy = 0; // in a row, unable to start a move
        std::vector<int> falls;                 // the last checkpoint before each fall
        float wear = 0, obstacleSeconds = 1e9f; // of the bike, and since it last hit an obstacle
        int obstacleHits = 0, obstacleFalls = 0;
        float stuckSeconds = 0, longestStuck = 0;
    };
    void BeginRace();
    void Print();
    void WatchPlayer(const AllVehicleManager& race);
    void PrintFights(const std::vector<engine::Ref<Vehicle>>& order) const;
    const Ride& RideOf(const Vehicle& racer) const;
    void WatchObstacles(Ride& ride, const Vehicle& racer, float speed, bool falls) const;
    void PrintObstacles() const;
    std::vector<Ride> m_rides; // in the order of m_allVehicles

    float m_watchedSeconds = 0, m_companySeconds = 0, m_nextLook = 0;
    const Vehicle* m_leader = nullptr; // only compared
    int m_place = 0, m_passes = 0, m_leadChanges = 0;
};
