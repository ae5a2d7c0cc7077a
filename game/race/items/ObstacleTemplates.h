#pragma once
// Templates of all that sets put on a road, by the names of their types ("FLY_TRAFIC_CONE") and "RAMP".
#include <string>

void DefineObstacles();
std::string ObstaclePath(const std::string& what); // empty for what there is not
inline bool IsRamp(const std::string& what) { return what == "RAMP"; }
