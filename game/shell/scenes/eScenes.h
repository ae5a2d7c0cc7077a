#pragma once
// The table of scenes. A scene's name is also that of its template, "Scenes/<name>".
#include "engine/core/Names.h"

NAMED_ENUM(eScenes, None = 0, GameInitScene, LoadingScene, MainMenu, CommonIngameScene,
           // tracks, between the two bounds, which are full: new ones stand at the end, before MAX
           Envoirnment_Start = 100, Arena2, Desert1, Desert2, SprintLevel2_Night, Circuit2, Desert1_Low, DeathValley,
           Arena2_LowEnd, Desert1_LowEnd, Desert2_LowEnd, SprintLevel2_Night_LowEnd, Desert2_Low, Envoirnment_Max = 113,
           // loaded beside the main menu
           MainMenu3D = 114, LootBox_Final, CharacterUnlockScene, DeathValley_test = 2000, MAX)
