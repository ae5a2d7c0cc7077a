#pragma once
// One part of what a bike does: driving, boosting, locking on to others. The hub owns and steps them.

class VehicleUpdater;

class VehicleFunction {
public:
    virtual ~VehicleFunction() = default;
    virtual void Init(VehicleUpdater& vehicleUpdater) { m_vehicleUpdater = &vehicleUpdater; }
    virtual void Update() {}
    virtual void FixedUpdate() {}
    virtual void Destroy() {}

protected:
    VehicleUpdater* m_vehicleUpdater = nullptr;
};
