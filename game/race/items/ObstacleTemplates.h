#pragma once
// Templates of all that obstacle sets put on a road, by the names of their types ("FLY_TRAFIC_CONE") and "RAMP".
#include <string>

void DefineObstacles();
std::string ObstaclePath(const std::string& what); // empty if there is none
inline bool IsRamp(const std::string& what) { return what == "RAMP"; }
