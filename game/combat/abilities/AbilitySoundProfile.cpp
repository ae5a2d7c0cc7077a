#include "AbilitySoundProfile.h"

#include "engine/core/Maths.h"

#include <algorithm>

namespace Vask_Combat {

const AudioProperty* AudioFrameData::GetAudioToPlay() const {
    if (audioData.empty()) return nullptr;
    const auto drawn = static_cast<float>(engine::Random::Range(0, 100));
    const auto found =
        std::ranges::find_if(audioData, [drawn](const auto& audio) { return audio.probability >= drawn; });
    return found == audioData.end() ? &audioData.back() : &*found;
}

void AbilitySoundProfile::Initialize() {
    for (auto* entries : {&mActionStateData, &reactionData}) {
        std::ranges::stable_sort(*entries, {}, &AudioFrameData::targetTime);
        for (AudioFrameData& entry : *entries)
            std::ranges::stable_sort(entry.audioData, {}, &AudioProperty::probability);
    }
}

} // namespace Vask_Combat
