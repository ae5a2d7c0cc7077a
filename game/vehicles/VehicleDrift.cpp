#include "VehicleDrift.h"

#include "Vehicle.h"
#include "VehicleUpdater.h"
#include "engine/graphics/Renderers.h"

void VehicleDrift::Init(VehicleUpdater& vehicleUpdater) {
    VehicleFunction::Init(vehicleUpdater);
    vehicleUpdater.m_vehicle->mData.mAllowDrift = false;
    if (const auto& marks = vehicleUpdater.m_vehicle->m_tyreSkidMarks) marks->m_lifetime = 0;
}

void VehicleDrift::StopDrift() {
    m_vehicleUpdater->m_canDrift = false;
    m_vehicleUpdater->m_driftSpeedReduction = 0;
    if (const auto& marks = m_vehicleUpdater->m_vehicle->m_tyreSkidMarks) marks->m_lifetime = 0;
    StopParticleSystem();
}

void VehicleDrift::StopParticleSystem() {
    const auto& smoke = m_vehicleUpdater->m_vehicle->m_driftSmoke;
    if (!smoke) return;
    smoke->m_look.rateOverDistance = 0;
    smoke->m_look.startSize = 0;
}
