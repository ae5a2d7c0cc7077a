#pragma once
// Straight onto a track from the command line: --race arena [--mode vaultrun] [--racers 4] [--laps 2] [--time 90]
// [--difficulty 0 to 5] [--power 100] [--autopilot on|idle|beginner|good|expert]. Chooses what the menus would choose,
// and loads the race; behind it the game ends. --pickups, --obstacles and --traffic name other sets than the
// catalogue's, "" none.
// --race CHAPTER_1_1:hard:3 [--trained yes] is one of the campaign's.
#include "engine/core/Component.h"

#include <string>

class QuickRace : public engine::Component {
public:
    void OnStart() override;

private:
    void ChooseRace();
    void ChooseRacers(int count);
    void WatchHeadless();
    void LetRide(const std::string& rider);
};
