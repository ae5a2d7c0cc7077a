#pragma once
// The sounds of an ability, by the progress of the two riders' moves.
#include "engine/core/Fields.h"

#include <string>
#include <vector>

namespace Vask_Combat {

struct AudioProperty {
    std::string _DefaultEventName{};
    bool m_IsVo = false;     // the announcer's
    float probability = 100; // percent, cumulative over the choices
    FIELDS(("event", _DefaultEventName), ("isVo", m_IsVo), ("upTo", probability))
};

struct AudioFrameData {
    float targetTime = 0; // part of the whole move
    std::vector<AudioProperty> audioData;
    FIELDS(("at", targetTime), ("play", audioData))
    const AudioProperty* GetAudioToPlay() const; // a random one; null without any
};

struct AbilitySoundProfile {
    std::vector<AudioFrameData> mActionStateData, reactionData; // of the attacker, of the victim
    FIELDS(("action", mActionStateData), ("reaction", reactionData))
    void Initialize(); // sorts the entries
};

} // namespace Vask_Combat
