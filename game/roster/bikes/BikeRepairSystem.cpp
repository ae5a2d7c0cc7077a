#include "BikeRepairSystem.h"

#include "engine/text/Text.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>

namespace {

float ReadInfo(const std::string& bikeType, const char* value) {
    return engine::ParseFloat(LocalizationUtility::GetTermValue("Info_" + bikeType + "_" + value + "_Key"), 100);
}

} // namespace

BIKE_HEALTH_REGIONS BikeRepairSystem::GetBikeHealthRegion(int upgradehealth) {
    return static_cast<BIKE_HEALTH_REGIONS>(std::clamp(upgradehealth / 25, 0, 3));
}

engine::Colour BikeRepairSystem::GetIconColorAsPerHealth(BIKE_HEALTH_REGIONS healthRegion) {
    switch (healthRegion) {
    case BIKE_HEALTH_REGIONS::BIKE_HEALTH_REGION_25_49: return {1, 0.5f, 0, 1};
    case BIKE_HEALTH_REGIONS::BIKE_HEALTH_REGION_50_74: return {1, 0.9215686f, 0.0156863f, 1};
    case BIKE_HEALTH_REGIONS::BIKE_HEALTH_REGION_75_100: return {0, 1, 0, 1};
    default: return {1, 0, 0, 1};
    }
}

float BikeRepairSystem::GetAccelerationVal(const std::string& bikeType) { return ReadInfo(bikeType, "Acceleration"); }
float BikeRepairSystem::GetTopSpeedVal(const std::string& bikeType) { return ReadInfo(bikeType, "Top_Speed"); }
float BikeRepairSystem::GetHandlingVal(const std::string& bikeType) { return ReadInfo(bikeType, "Handling"); }
