#pragma once
// A track's data file, assets/tracks/<scene>.json. Metres and degrees. Places are given as metres along the middle
// of the road from the start line, and metres to the right of it.
#include "engine/core/Fields.h"

#include <string>
#include <vector>

struct TrackPoint { // the road's middle runs smoothly through these
    float x = 0, y = 0, z = 0;
    float bank = 0;  // raises the left side: for bends to the right
    float road = 11; // from the middle to the kerb
    FIELDS(x, y, z, bank, road)
};

struct TrackRampData {
    float at = 0, right = 0; // where it begins to rise
    float length = 14, height = 2, width = 12;
    FIELDS(at, right, length, height, width)
};

struct TrackStand { // seats full of people, behind the wall
    float at = 0, length = 40;
    int side = 1, rows = 7; // side 1 is on the right
    FIELDS(at, length, side, rows)
};

struct TrackLayout {
    std::string title;            // on its signs
    std::string look = "desert";  // how it is dressed
    std::string time = "day";     // or "night"
    int seed = 11;                // of everything that is scattered
    float kerb = 1;               // its width
    float verge = 4;              // from the road's edge to the wall
    float checkPointSpacing = 25; // at most
    std::vector<TrackPoint> points;
    std::vector<TrackRampData> ramps;
    std::vector<TrackStand> stands;
    FIELDS(title, look, time, seed, kerb, verge, checkPointSpacing, points, ramps, stands)
};

// Scenes for weak devices are called after their track.
inline constexpr std::string_view LightTrackEndings[] = {"_LowEnd", "_Low"};
bool HasTrackLayout(const std::string& name);
// Throws with the file's name and the reason when it is missing or can't be a track.
TrackLayout LoadTrackLayout(const std::string& name);
