#pragma once
// The vehicles of the traffic as templates.
#include "DynamicVehicleDataScriptableObject.h"

#include <string>

void DefineObstacleVehicles();
std::string ObstacleVehiclePath(DYNAMIC_OBSTACLS_TYPES type); // an unknown one is a Tempo
