// Reads the catalogues from their files.
#include "BikeAudioInfo.h"
#include "PlayerAudioEvents.h"
#include "ReadSoundFile.h"
#include "SO_UICharacterAudios.h"
#include "SuperstarLines.h"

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

SO_UICharacterAudios SO_UICharacterAudios::Load() {
    SO_UICharacterAudios audios;
    for (const auto& [shortName, spoken] : SuperstarLines::Get().names)
        audios.CharacterAudios.push_back({shortName, true, SuperstarLines::UpgradeOf(shortName)});
    return audios;
}

const UICharacterAudioBinding* SO_UICharacterAudios::GetAudioEventToPlay(const std::string& aShortName) const {
    const auto found = std::ranges::find(CharacterAudios, aShortName, &UICharacterAudioBinding::characterShortName);
    if (found != CharacterAudios.end()) return &*found;
    LogError("No Audio data for: " + aShortName);
    return nullptr;
}

PlayerAudioEvents PlayerAudioEvents::Find(const std::string& characterShortName) {
    if (!SuperstarLines::Get().names.Has(characterShortName)) return {};
    return {{SuperstarLines::StartOf(characterShortName), 100}, {SuperstarLines::WinOf(characterShortName), 50}};
}
