#pragma once
// Turns the matched racers of the next race into the profiles that its bikes get.
#include "game/combat/ClassSpecificData.h"
#include "game/combat/RPSData.h"
#include "game/vehicles/ai/AI.h"

#include <vector>

class VehicleData {
public:
    ClassSpecificStaticData m_characterClassData = ClassSpecificStaticData::Get();
    RPSData rpsData;
    VehicleClassData m_vehicleClassData;
    std::vector<std::shared_ptr<const AI>> m_vehicleDataParameters; // one for each racer, the player first

    // Once a race. Without matched racers the last profiles stay.
    void UpdateVehicleDataProperties();
    AI GetDataForVehicleClass(const std::shared_ptr<MySuperStar>& a_superStar) const;
    const VehicleRepairDamageParameters& GetVehDamageParam() const { return m_vehicleClassData.m_vehRepairDamageParam; }
};
