#pragma once
// The lessons of the tutorial race, in their order.
#include "engine/core/Names.h"

NAMED_ENUM(VEHICLE_FTUE_STATES, eNONE, eTURN, eABILITY_1, eBOOST, eKICK, eABILITY_2)
