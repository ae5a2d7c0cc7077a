#pragma once
// The time for all rules: the machine's clock, except that it never runs backwards. Setting that back gives no reward
// twice, and makes nobody wait for a day again.
#include "engine/core/DateTime.h"

namespace service {

engine::DateTime Now();

struct ClockState {        // kept by the database
    engine::DateTime seen; // the latest time
    engine::TimeSpan lead; // of Now over a machine's clock that was set back
};
ClockState GetClock();
void SetClock(ClockState state);

extern engine::DateTime (*ReadMachineClock)(); // replaced by tests

} // namespace service
