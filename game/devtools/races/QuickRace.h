#pragma once
// Starts a race from the command line: --race arena [--mode vaultrun] [--racers 4] [--laps 2] [--time 90] [--difficulty
// 0 to 5] [--power 100] [--autopilot on|idle|beginner|good|expert]. Sets what the menus would set, and loads the race;
// when it is over the game ends. --pickups, --obstacles and --traffic name other sets than the catalogue's, "" none.
// --race CHAPTER_1_1:hard:3 [--trained yes] starts a campaign race.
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
