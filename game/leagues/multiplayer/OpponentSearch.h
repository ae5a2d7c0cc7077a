#pragma once
// Asks the server for the racers of the next race and goes on to the waiting screen. One search at a time; a reply
// to one that was given up changes nothing on screen.
#include "engine/core/Life.h"

#include <functional>

struct TrackData;

class OpponentSearch : public engine::Living {
public:
    void Start(const TrackData& track, std::function<void()> onFail);
    // For ways that don't lead past the choice of a superstar: tells the server who races first. They do lead there
    // when that one is too tired.
    void StartWithSuperstar(const TrackData& track, std::function<void()> onFail);
    void Cancel() { ++m_number, m_isOn = false; }
    bool IsOn() const { return m_isOn; }

private:
    std::function<bool()> Begin(); // the result ends it: false when it was given up meanwhile

    int m_number = 0; // of the search that is on
    bool m_isOn = false;
};
