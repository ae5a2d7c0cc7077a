// The catalogues that stand in files. All are read here: JSON is slow to compile.
#include "BikeAudioInfo.h"
#include "PlayerAudioEvents.h"
#include "ReadSoundFile.h"
#include "SO_UICharacterAudios.h"

#include <algorithm>

using namespace engine;

BikeAudioInfo BikeAudioInfo::Load() {
    BikeAudioInfo info = ReadSoundFile<BikeAudioInfo>("bikes.json");
    if (info.bikeAudioData.empty()) info.bikeAudioData.emplace_back();
    return info;
}

const BikeAudioData& BikeAudioInfo::GetBikeAudioData(PLAYER_BIKE_TYPE aPlayerBikeType) const {
    const auto found = std::ranges::find(bikeAudioData, aPlayerBikeType, &BikeAudioData::playerBikeType);
    return found == bikeAudioData.end() ? bikeAudioData.front() : *found;
}

SO_UICharacterAudios SO_UICharacterAudios::Load() { return ReadSoundFile<SO_UICharacterAudios>("menuSuperstars.json"); }

const UICharacterAudioBinding* SO_UICharacterAudios::GetAudioEventToPlay(const std::string& aShortName) const {
    const auto found = std::ranges::find(CharacterAudios, aShortName, &UICharacterAudioBinding::characterShortName);
    if (found != CharacterAudios.end()) return &*found;
    LogError("No Audio data for: " + aShortName);
    return nullptr;
}

PlayerAudioEvents PlayerAudioEvents::Find(const std::string& characterShortName) {
    static const auto superstars = ReadSoundFile<Table<PlayerAudioEvents>>("superstars.json");
    const PlayerAudioEvents* found = superstars.Find(characterShortName);
    return found ? *found : PlayerAudioEvents{};
}
