#pragma once
// Pictures of race modes and superstars on a transparent background, drawn once and kept.
#include "engine/graphics/Picture.h"

enum class RACE_MODE : int;

engine::PictureRef PictureOf(RACE_MODE mode);
engine::PictureRef HeroPictureOf(const std::string& superstar); // the superstar beside the bike, by short name
