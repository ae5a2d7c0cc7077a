#pragma once
// How the race's effects look: records in assets/looks/effects.json, each a template called "Effects/<name>". They are
// seen for a moment at 70 m/s: one large flat shape that opens within two frames, then what flies off it.
// Metres and seconds; vectors are the effect's right, up and forward.
#include "engine/core/Fields.h"
#include "engine/core/Transform.h"

#include <string>
#include <vector>

struct BurstLook {                                                     // a flat shape that faces the camera
    std::string shape = "star";                                        // star, ring, rays, puff or plus
    std::vector<std::string> colours{"#FF5A1E", "#FFC629", "#FFFBE8"}; // from the outer layer to the inner one
    float size = 0.5f;                                                 // from its middle to its tips
    engine::Vec3 place{0};                                             // of its middle
    float at = 0, seconds = 0.13f;
    float nearer = 0.25f;  // metres towards the camera, or bodies would hide it
    bool liesFlat = false; // on the ground instead
    bool isExtra = false;  // left out on slow devices, as in the other parts
    FIELDS(shape, colours, size, place, at, seconds, nearer, liesFlat, isExtra)
};

struct CloudLook { // particles: see ParticleLook
    std::string surface = "spark";
    std::string start = "#FFE8A0", end = "#FF4A1000";
    bool isOfGround = false; // takes the colour of the track's dust
    float lifeLow = 0.15f, lifeHigh = 0.35f, speedLow = 2, speedHigh = 7;
    engine::Vec3 way{0, 1, 0}, pull{0, -9, 0};
    float angle = 180, size = 0.2f, growth = 0;
    int burst = 18;
    float rate = 0, seconds = 0.02f; // 0 seconds: until it is stopped
    bool staysBehind = false;        // in the world, where it was thrown up
    bool isExtra = false;
    FIELDS(surface, start, end, isOfGround, lifeLow, lifeHigh, speedLow, speedHigh, way, pull, angle, size, growth,
           burst, rate, seconds, staysBehind, isExtra)
};

struct PiecesLook {             // solid little things that fly off and turn over
    std::string shape = "bolt"; // coin, note, bolt, shard or ribbon
    std::vector<std::string> colours{"#FFC629"};
    int count = 10;
    float size = 0.1f, seconds = 0.8f;
    float speedLow = 2, speedHigh = 5, angle = 50, spin = 700; // degrees a second
    engine::Vec3 way{0, 1, 0}, pull{0, -12, 0};
    bool isExtra = false;
    FIELDS(shape, colours, count, size, seconds, speedLow, speedHigh, angle, spin, way, pull, isExtra)
};

struct EffectLook {
    float seconds = 0.6f;
    bool isSticky = true;      // moves with what it plays at
    bool staysUpright = false; // however its limb turns
    std::string sound;
    std::vector<BurstLook> bursts;
    std::vector<CloudLook> clouds;
    std::vector<PiecesLook> pieces;
    FIELDS(seconds, isSticky, staysUpright, sound, bursts, clouds, pieces)
};

void DefineEffects();
