#pragma once
// Knows who is still racing, who has finished and who is out.
#include "engine/core/Life.h"

#include <vector>

class AllVehicleManager;
class Vehicle;

class AllVehicleHelper {
public:
    explicit AllVehicleHelper(AllVehicleManager& allVehicleManager);
    void CompletedRaceVehicle(Vehicle& veh);
    void OnLapCompleted(Vehicle&) {} // lap elimination

    // Every bike is in one of them.
    std::vector<engine::Ref<Vehicle>> m_vehicleInTheRaceList;        // the player first
    std::vector<engine::Ref<Vehicle>> m_vehicleCompletedRaceList;    // in finishing order
    std::vector<engine::Ref<Vehicle>> m_vehicleEliminatedRaceList;   // in elimination order

private:
    AllVehicleManager& m_allVehicleManager;
};
