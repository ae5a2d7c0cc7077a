#pragma once
// The race's effects and the places on a track where some of them play. assets/VfxData/ names the template of each.
#include "engine/core/Names.h"

NAMED_ENUM(eVFXName, None, Ground_1 = 50, Ground_2, Ground_3, VFX_Character_Punch = 100, VFX_Character_Kick,
           VFX_Character_GroundHit, VFX_Character_PickUp, VFX_Character_AA2, VFX_Character_AA3, VFX_Character_AA4,
           VFX_Character_AA5, VFX_Character_PA1, VFX_Character_PA2, VFX_Character_PA3, VFX_Character_PA4,
           VFX_Character_PA5, VFX_Bike_Boost = 2000, VFX_Bike_SideWall_Collision, VFX_Bike_Bike_Collision,
           VFX_Bike_TBD_3, VFX_RaceEndFX = 4000, VFX_Envo_TBD_1, VFX_Envo_TBD_2, VFX_Envo_TBD_3, Other = 6000, MAX)

NAMED_ENUM(eVFXDocks, NONE, VFX_Dock_RaceEnd, Dock_2, MAX)
