#pragma once
// How the vehicles of the traffic look: their lights are on at night, and those of their brakes while they brake.
#include "engine/core/Template.h"
#include "engine/graphics/Mesh.h"

// By the name of its type ("TAXI"). Adds the model, its shade on the road, "NightLights" and "BrakeLights", both off.
// Returns the model's mesh; its bounds serve for a collider.
engine::MeshRef AddTrafficModel(engine::Part& vehicle, const std::string& type);
bool IsNight();
