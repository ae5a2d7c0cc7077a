#pragma once
// Leads the running game somewhere by itself, for pictures and measurements:
//     build/dev/grindlap --screen StoreScreen --picture shot.png --seconds 4
// --screen (shown anew whenever a layout is saved) and --popup (with --title and --text) take names of their tables,
// --toast a text, --language one of the four. --goto takes a scene; one that does not exist keeps the loading scene.
// --press "Settings, Escape, 3, Play" then presses buttons by the names of their objects, one every two seconds; a
// number waits that long instead, the name of a screen waits for it, and "shop.png" saves a picture there. All screens
// from home through a race to its results:
//     --press "1.png, Play, 2.png, Multiplayer, 3.png, PVPScreen/Play, 4.png, RANKED_RACING_BRAWL/Card, 5.png, Go/Race,
//              6.png, GamePlayScreen, 5, 7.png, 14, 8.png, GameOverScreen, 4, 9.png, Continue, 10.png,
//              Continue, 11.png"
// With --tutorial it begins at once, instead of on the home screen; "--tutorial on" is what a newcomer would see.
// Pictures are taken at a steady quality; "--quality 0" to 5 chooses another.
// With "--autopilot good" somebody rides the races on the way.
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
