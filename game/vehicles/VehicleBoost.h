#pragma once
// Boosts of every kind: button, launch, pick-up, combat.
#include "VehicleFunction.h"

enum class Damage_Type : int;

class VehicleBoost : public VehicleFunction {
public:
    void ApplyTimedBoost() {}
    void ApplyAITimerBoost([[maybe_unused]] bool isBest) {}
    void JumpStartBoost() {}
    void ApplyPickUpBoost([[maybe_unused]] float boostTimer) {}
    void ApplyRampBoost() {}
    void AddExtraBoost([[maybe_unused]] Damage_Type type) {}
    void StopBoost() {}
    void StopBoostSFX([[maybe_unused]] bool allowFadeout) {}
};
