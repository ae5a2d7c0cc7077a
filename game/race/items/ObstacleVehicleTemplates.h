#pragma once
// The vehicles of the traffic as templates.
#include "DynamicVehicleDataScriptableObject.h"
#include "engine/core/Template.h"

#include <string>

void DefineObstacleVehicles();
engine::Part MakeTrackVehicle(DYNAMIC_OBSTACLS_TYPES type);   // one that a track has of its own
std::string ObstacleVehiclePath(DYNAMIC_OBSTACLS_TYPES type); // an unknown one is a Tempo
