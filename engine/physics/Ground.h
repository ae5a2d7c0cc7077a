#pragma once
// Ray casts to the ground or other solid things.
#include "engine/core/Life.h"
#include "engine/core/Transform.h"

#include <cstdint>

namespace engine {

class Collider;

struct GroundHit {
    Vec3 point{0}, normal{0, 1, 0};
    float distance = 0; // from the start of the way
    Ref<Collider> collider;
};
// The nearest solid thing between two points: in the ground's layers, or in those whose bits are set.
bool FindGround(Vec3 from, Vec3 to, GroundHit& hit);
bool CastRay(Vec3 from, Vec3 to, std::uint32_t layers, GroundHit& hit);

} // namespace engine
