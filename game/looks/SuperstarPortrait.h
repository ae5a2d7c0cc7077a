#pragma once
// Pictures of superstars and their bikes on a transparent background, drawn once and kept.
#include "engine/graphics/Picture.h"

enum class PLAYER_BIKE_TYPE : int;
enum class RiderFace : int;
enum class RiderManner : int;

// Head and shoulders, by short name; calm unless told otherwise.
engine::PictureRef PortraitOf(const std::string& superstar, RiderFace face = {});
// Upright, down to the thighs, in the middle of the manner.
engine::PictureRef CardPictureOf(const std::string& superstar, RiderManner manner = {});
engine::PictureRef BikePictureOf(PLAYER_BIKE_TYPE type); // from the side
engine::Portrait BikeView(int pixelsWide, int pixelsHigh);
