#include "FetchUsersSeasonProgressionManager.h"

#include "engine/core/Json.h"
#include "game/backend/BackendDataManager.h"

void FetchUsersSeasonProgressionManager::parseJson(const std::string& json) {
    auto reply = engine::FromJson<FetchUsersSeasonProgression>(json);
    if (!reply) return;
    BackendDataManager::instance->usersSeasonProgression = *std::move(reply);
    usersSeasonProgressionFetchedEvent.Raise("");
}
