#pragma once
// A state ends when another one's Initialise runs.

class IVehicleStateInterface {
public:
    virtual ~IVehicleStateInterface() = default;
    virtual void Initialise() = 0;
    virtual void FixedUpdate() = 0;
};
