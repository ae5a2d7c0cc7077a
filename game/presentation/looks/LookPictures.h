#pragma once
// Pictures of riders and bikes for lists, cards and badges: drawn once, on a clear ground, then kept.
#include "engine/graphics/Picture.h"
#include "game/progression/PlayerBike.h"

engine::PictureRef GetRiderPicture(const std::string& superstar); // down to the thighs, 512 x 768
engine::PictureRef GetRiderFace(const std::string& superstar);    // square
engine::PictureRef GetBikePicture(PLAYER_BIKE_TYPE type);         // from the side, 768 x 512
