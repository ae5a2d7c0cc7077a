#pragma once
// The time that every rule goes by: the machine's clock, which here never runs backwards. Turning it back gives nothing
// twice, and leaves nobody waiting for a day that comes again.
#include "engine/core/DateTime.h"

namespace service {

engine::DateTime Now();

struct ClockState {        // kept by the database
    engine::DateTime seen; // the latest time
    engine::TimeSpan lead; // over a machine's clock that was turned back
};
ClockState GetClock();
void SetClock(ClockState state);

extern engine::DateTime (*ReadMachineClock)(); // tests turn it

} // namespace service
