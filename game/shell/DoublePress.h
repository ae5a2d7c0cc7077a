#pragma once
// For how long after a press another one is the second half of a double press, in game seconds.
inline constexpr double DoublePress = 0.4;
