#pragma once
// What stands on the road ahead of an AI rider and moves the point that it steers at. Places across the road are
// distances from a checkpoint's upright plane: to the left of travel, as a checkpoint's own right is.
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
    struct Found { // with the checkpoint that it stands on
        T* item;
        const CheckPoint* checkPoint;
    };

    Vehicle& m_vehicle;

private:
    int m_aimAhead; // checkpoints
};
