#pragma once
// The physics layers of a race. Bikes ride on their wheels: the frame doesn't meet the road.

struct RaceLayers {
    int Vehicle, SideWall, ObstacleStatic, ObstacleFlyDestroy, Ramp, DriftZone, PickUps;
    static const RaceLayers& Get(); // defines them at the first call
};
