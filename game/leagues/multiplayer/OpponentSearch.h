#pragma once
// Asks the server for the racers of the next race and goes on to the waiting screen. One search at a time; a reply
// to one that was given up changes nothing on screen.
#include "engine/core/Life.h"

#include <functional>

namespace engine {
class Object;
}

struct TrackData;

class OpponentSearch : public engine::Living {
public:
    void Start(const TrackData& track, std::function<void()> onFail);
    // For races that skip the choice of a superstar: first tells the server who rides. Without enough stamina, or with
    // too worn a bike, it opens that choice instead.
    void StartWithSuperstar(const TrackData& track, std::function<void()> onFail);
    void Cancel() { ++m_number, m_isOn = false; }
    bool IsOn() const { return m_isOn; }
    // The button waits while the search is on, and says so; else it has the term as its caption.
    void ShowOn(engine::Object& button, const char* term) const;

private:
    std::function<bool()> Begin(); // the result ends it, and is false when it was cancelled

    int m_number = 0; // of the search that is on
    bool m_isOn = false;
};
