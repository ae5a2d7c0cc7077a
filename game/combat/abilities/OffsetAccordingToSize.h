#pragma once
// Where an ability holds the other rider and his bike, by his size: what fits a giant would hide a small rider.
#include "engine/core/Maths.h"
#include "game/combat/body/MoveRelatedIKData.h"

#include <vector>

namespace Vask_Combat {

struct OffsetAccordingToSize {
    CharacterSize characterSize = CharacterSize::Medium;
    engine::Vec3 offset{0};               // from hips to hips: toward the victim's bike, up, forward
    engine::Vec3 bikeOffset{0.25f, 0, 0}; // more room between the bikes during the hold
};

// The first entry of that size; without one both riders' hips meet.
OffsetAccordingToSize FindOffset(const std::vector<OffsetAccordingToSize>& offsets, CharacterSize size);

} // namespace Vask_Combat
