#pragma once
// What the announcer may say of a superstar.
#include "AudioEvent.h"

struct PlayerAudioEvents {
    AudioEvent RaceStartVO{"event:/Commentary Events/RaceStart", 100};
    AudioEvent RaceEndVO{"event:/Commentary Events/RaceStart", 50};

    static PlayerAudioEvents Find(const std::string& characterShortName); // the defaults for one without lines
};
