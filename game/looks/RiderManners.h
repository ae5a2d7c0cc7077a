#pragma once
// How each superstar behaves on foot, as data: poses, and what leads through them (assets/looks/manners.json).
#include "RiderLook.h"

#include <optional>

// Card = how a rider stands for a picture; Idle = beside the bike. Both last; the others end where they began.
NAMED_ENUM(RiderManner, Card, Idle, Fidget, Chosen, Tapped, Won, Lost)

struct RiderActing {
    RiderPose pose;
    RiderGesture gesture;
};

struct RiderActor {
    std::string superstar{};
    std::optional<engine::Vec3> hold{}; // what the left hand may lean on, as seen from the feet
    RiderManner resting = RiderManner::Card;

    // Breathes by `time`, which may be weeks; `since` counts from the manner's start.
    RiderActing Act(RiderManner manner, float since, double time) const;
    float GetSeconds(RiderManner manner) const; // 0 for those that last
};
