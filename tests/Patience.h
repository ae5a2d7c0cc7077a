#pragma once
// How long a test waits for something: the seconds given, and on a busy machine until it could work for a quarter of
// them.
#include <chrono>
#include <ctime>

class Patience {
public:
    explicit Patience(double seconds)
        : m_end(Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds))),
          m_workEnd(std::clock() + static_cast<std::clock_t>(seconds / 4 * CLOCKS_PER_SEC)) {}
    bool IsOver() const { return Clock::now() > m_end && std::clock() > m_workEnd; }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point m_end;
    std::clock_t m_workEnd; // in processor time of all threads, the service's too
};
