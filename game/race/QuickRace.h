#pragma once
// Straight onto a track from the command line: --race arena [--mode vaultrun] [--racers 4] [--laps 2]
// [--autopilot]. Chooses what the menus would choose, and loads the race.
#include "engine/core/Component.h"

class QuickRace : public engine::Component {
public:
    void OnStart() override;

private:
    void ChooseRace();
    void ChooseRacers(int count);
    void WatchHeadless();
    static void RideAlone();
};
