#pragma once
// Posters on a clear ground, drawn once and kept: what a race mode looks like, with fighters in the middle of it.
#include "engine/graphics/Picture.h"

enum class RACE_MODE : int;

engine::PictureRef PictureOf(RACE_MODE mode);
engine::PictureRef HeroPictureOf(const std::string& superstar); // beside the bike, by short name
