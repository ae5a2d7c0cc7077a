#pragma once
#include "game/race/RaceModeCoreRuleData.h"
#include "game/vehicles/VehicleClassData.h"

// The rules of the race modes and the driving parameters of the bike classes, for the race that starts next.
class GamePlayRaceModeManager {
public:
    static GamePlayRaceModeManager& Instance() {
        static GamePlayRaceModeManager instance;
        return instance;
    }

    RaceModeCoreRuleDataConfig m_raceModeCoreRuleData;
    VehicleClassData m_vehicleClassData;
};
