#pragma once
// Pictures for the story's dialogues, drawn once and kept: superstars by short name, and things by their own.
#include "engine/graphics/Picture.h"

engine::PictureRef StoryPictureOf(const std::string& name); // none for an unknown name
