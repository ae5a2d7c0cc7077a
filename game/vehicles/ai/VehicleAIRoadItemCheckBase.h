#pragma once
// Base of the checks that change an AI rider's aim because of things on the road ahead. Places across the road are
// distances from a checkpoint's upright plane, to the left of travel: a checkpoint's Right() points there.
#include "engine/core/Maths.h"

#include <optional>
#include <vector>

class CheckPoint;
class Vehicle;

class VehicleAIRoadItemCheckBase {
public:
    VehicleAIRoadItemCheckBase(Vehicle& vehicle, int aimAhead) : m_vehicle(vehicle), m_aimAhead(aimAhead) {}
    virtual ~VehicleAIRoadItemCheckBase() = default;
    virtual std::optional<engine::Vec3> CheckForItem() = 0; // where to steer because of it

    CheckPoint& GetDrivePointCP() const;

protected:
    CheckPoint& GetCurrentCP() const;
    bool IsInFront(engine::Vec3 place) const;
    template <class T>
    struct Found { // on this checkpoint
        T* item;
        const CheckPoint* checkPoint;
    };

    Vehicle& m_vehicle;

private:
    int m_aimAhead; // checkpoints
};
