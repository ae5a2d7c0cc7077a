#pragma once
// Controls the running game by command-line options, for screenshots and measurements:
//     build/dev/grindlap --screen StoreScreen --picture shot.png --seconds 4
// --screen (shown again whenever a layout is saved) takes a name of eScreens, --popup (with --title and --text) one of
// ePopupName, --toast a text, --language one of the four. --goto takes a name of eScenes; without a template of that
// name the loading scene stays. --press "Settings, Escape, 3, Play" then presses buttons by the names of their objects,
// one every two seconds; a number waits that long instead, the name of a screen waits for it, and "shop.png" saves a
// picture there. All screens from home through a race to its results:
//     --press "1.png, Play, 2.png, Multiplayer, 3.png, PVPScreen/Play, 4.png, RANKED_RACING_BRAWL/Card, 5.png, Go/Race,
//              6.png, GamePlayScreen, 5, 7.png, 14, 8.png, GameOverScreen, 4, 9.png, Continue, 10.png,
//              Continue, 11.png"
// With --tutorial it does not wait for the home screen; "--tutorial on" shows what a new player would see. Pictures are
// taken at a steady quality; "--quality 0" to 5 chooses another.
// With "--autopilot good" the machine rides the player's bike in all races.
#include "engine/core/Component.h"

namespace engine {
struct Options;
}

class Demo : public engine::Component {
public:
    void OnStart() override;

private:
    engine::Routine Run();
    engine::Routine Film();
    engine::Routine FollowLayouts();
    void Show(const engine::Options& options);
};
