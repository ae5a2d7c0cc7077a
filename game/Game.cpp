#include "Game.h"

#include "game/progression/MainMenu3dController.h"
#include "game/race/QuickRace.h"
#include "game/race/TrackMaker.h"
#include "game/vehicles/BikeMaker.h"

void DefineGame() {
    DefineBikes();
    DefineTracks();
    DefineQuickRace();
    DefineMainMenu3D();
}
