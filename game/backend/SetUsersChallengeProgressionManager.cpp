#include "SetUsersChallengeProgressionManager.h"

#include "engine/core/Json.h"

void SetUsersChallengeProgressionManager::parseJson(const std::string& json) {
    if (auto reply = engine::FromJson<SetUsersChallengeProgression>(json))
        setUsersChallengeProgression = *std::move(reply);
}
