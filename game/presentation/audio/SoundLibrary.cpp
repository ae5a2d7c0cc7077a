#include "SoundLibrary.h"

#include "ReadSoundFile.h"
#include "engine/audio/Audio.h"

using namespace engine;

void SoundLibrary::Load() {
    static bool isLoaded = false;
    if (std::exchange(isLoaded, true)) return;
    for (auto& [path, event] : ReadSoundFile<Table<SoundEvent>>("events.json")) Audio::Get().AddEvent(path, std::move(event));
}
