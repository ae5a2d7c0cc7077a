#pragma once
// Regions of a bike's health with their colours, and the performance of bike classes.
#include "engine/core/Colour.h"
#include "engine/core/Names.h"

NAMED_ENUM(BIKE_HEALTH_REGIONS, BIKE_HEALTH_REGION_0_24, BIKE_HEALTH_REGION_25_49, BIKE_HEALTH_REGION_50_74,
           BIKE_HEALTH_REGION_75_100)

class BikeRepairSystem {
public:
    static BIKE_HEALTH_REGIONS GetBikeHealthRegion(int upgradehealth); // percent
    static engine::Colour GetIconColorAsPerHealth(BIKE_HEALTH_REGIONS healthRegion);
    static engine::Colour GetIconColorAsPerHealth(int upgradehealth) {
        return GetIconColorAsPerHealth(GetBikeHealthRegion(upgradehealth));
    }

    // A bike class's own value, by the name of a PLAYER_BIKE_CLASS; 100 for an unknown one.
    static float GetAccelerationVal(const std::string& bikeType);
    static float GetTopSpeedVal(const std::string& bikeType);
    static float GetHandlingVal(const std::string& bikeType);
};
