#pragma once
// Landmarks of the campaign's map as posters, drawn once and kept.
#include <string>

namespace engine {
class Image;
}

// "arena", "mine", "salt" or "town"; everything else is the address of a picture.
void ShowSight(engine::Image& image, const std::string& sight);
