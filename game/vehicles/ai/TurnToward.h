#pragma once
// How riders and traffic steer at their aim: a turn that has begun goes on until they look there.
#include "game/vehicles/VehicleEnums.h"

#include <cmath>

// `sideways` is the part of the way to the aim that leads to the right. A turn begins with full steering beyond
// `begin`, goes on by `strength` times that part, and is over at `end`.
inline float TurnToward(TURN& turn, float sideways, float begin, float end, float strength) {
    if (turn == TURN::eNONE) {
        if (std::abs(sideways) <= begin) return 0;
        turn = sideways > 0 ? TURN::eRIGHT : TURN::eLEFT;
        return std::copysign(1.0f, sideways);
    }
    if (turn == TURN::eRIGHT ? sideways > end : sideways < -end) return sideways * strength;
    turn = TURN::eNONE;
    return 0;
}
