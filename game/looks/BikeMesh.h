#pragma once
// The shapes of a bike: one figure whose parts are modelled where they stand on the bike.
#include "BikeLook.h"
#include "engine/graphics/Mesh.h"

namespace BikeMesh {

enum Part { Body, Handle, FrontAxel, FrontWheel, RearAxel, RearWheel, Count };
inline constexpr const char* PartNames[] = {"Body", "Handle", "FrontAxel", "FrontWheel", "RearAxel", "RearWheel"};

// Where a part's own space stands on the bike; the steering axis is up for what turns with it.
engine::Pose RestOf(PLAYER_BIKE_CLASS kind, int part);
engine::MeshRef Make(const BikeLook& look, float detail, BikeState state = {});

} // namespace BikeMesh
