#pragma once
// What is heard of an ability, by how far the moves of the two riders are.
#include "engine/core/Fields.h"

#include <string>
#include <vector>

namespace Vask_Combat {

struct AudioProperty {
    std::string _DefaultEventName{};
    bool m_IsVo = false;     // the announcer's
    float probability = 100; // percent, counted up from one choice to the next
    FIELDS(("event", _DefaultEventName), ("isVo", m_IsVo), ("upTo", probability))
};

struct AudioFrameData {
    float targetTime = 0; // of the whole move
    std::vector<AudioProperty> audioData;
    FIELDS(("at", targetTime), ("play", audioData))
    const AudioProperty* GetAudioToPlay() const; // one by chance; none of none
};

struct AbilitySoundProfile {
    std::vector<AudioFrameData> mActionStateData, reactionData; // who does it, and who suffers it
    FIELDS(("action", mActionStateData), ("reaction", reactionData))
    void Initialize(); // puts all in order
};

} // namespace Vask_Combat
