#include "Clock.h"

#include <mutex>

namespace service {

engine::DateTime (*ReadMachineClock)() = &engine::DateTime::UtcNow;

namespace {
std::mutex s_lock; // files are served on other threads
ClockState s_state;
} // namespace

engine::DateTime Now() {
    const std::lock_guard lock(s_lock);
    const engine::DateTime machine = ReadMachineClock();
    if (machine >= s_state.seen) s_state.lead = {}; // the clock is right again
    else if (machine + s_state.lead < s_state.seen) s_state.lead = s_state.seen - machine;
    return s_state.seen = machine + s_state.lead;
}

ClockState GetClock() {
    const std::lock_guard lock(s_lock);
    return s_state;
}

void SetClock(ClockState state) {
    const std::lock_guard lock(s_lock);
    s_state = state;
}

} // namespace service
