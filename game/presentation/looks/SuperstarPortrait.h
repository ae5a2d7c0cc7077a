#pragma once
// Head and shoulders of a superstar on a clear ground, drawn once and kept.
#include "engine/graphics/Picture.h"

engine::PictureRef PortraitOf(const std::string& superstar); // by short name
