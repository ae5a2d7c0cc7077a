#pragma once
// Pictures of superstars and their bikes on a clear ground, drawn once and kept.
#include "engine/graphics/Picture.h"

enum class PLAYER_BIKE_TYPE : int;

engine::PictureRef PortraitOf(const std::string& superstar);    // head and shoulders, by short name
engine::PictureRef CardPictureOf(const std::string& superstar); // upright, down to the thighs
engine::PictureRef BikePictureOf(PLAYER_BIKE_TYPE type);        // from the side
