#pragma once
// A state isn't told when it ends: the Initialise of the next one tidies up.

class IVehicleStateInterface {
public:
    virtual ~IVehicleStateInterface() = default;
    virtual void Initialise() = 0;
    virtual void FixedUpdate() = 0;
};
