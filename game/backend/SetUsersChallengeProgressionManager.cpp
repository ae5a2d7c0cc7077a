#include "SetUsersChallengeProgressionManager.h"

#include "engine/core/Json.h"

bool SetUsersChallengeProgressionManager::parseJson(const std::string& json) {
    auto reply = engine::FromJson<SetUsersChallengeProgression>(json);
    if (!reply) return false;
    setUsersChallengeProgression = *std::move(reply);
    return true;
}
