#pragma once
// Drift effects. Drift zones are recognised, drifting itself is switched off.
#include "VehicleFunction.h"

class VehicleDrift : public VehicleFunction {
public:
    void Init(VehicleUpdater& vehicleUpdater) override;
    void StopDrift();
    void StopParticleSystem();
};
