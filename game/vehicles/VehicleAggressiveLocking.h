#pragma once
// Picks an opponent and brings the bike alongside it.
#include "VehicleFunction.h"

class VehicleAggressiveLocking : public VehicleFunction {
public:
    void UpdateCombatRangeValues() {}
    // Each keeps the bike from locking for a while.
    void OnBrakePressed() {}
    void OnSideWallCollided() {}
    void OnVehicleCollided() {}
    void OnGotKicked() {}
    void OnVehicleFall() {}
    void OnAbilityPerformed() {}
};
