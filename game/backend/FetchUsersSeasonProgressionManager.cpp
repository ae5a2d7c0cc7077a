#include "FetchUsersSeasonProgressionManager.h"

#include "BackendDataManager.h"
#include "engine/core/Json.h"

void FetchUsersSeasonProgressionManager::parseJson(const std::string& json) {
    auto reply = engine::FromJson<FetchUsersSeasonProgression>(json);
    if (!reply) return;
    BackendDataManager::instance->usersSeasonProgression = *std::move(reply);
    usersSeasonProgressionFetchedEvent.Raise("");
}
