#include "FetchUsersSeasonProgressionManager.h"

#include "BackendDataManager.h"
#include "engine/core/Json.h"
#include "game/leagues/SeasonManager.h"

void FetchUsersSeasonProgressionManager::parseJson(const std::string& json) {
    auto reply = engine::FromJson<FetchUsersSeasonProgression>(json);
    if (!reply) return;
    if (const auto end = engine::DateTime::Parse(reply->data.season_end_time))
        SeasonManager::Instance().dt_endTime = *end;
    BackendDataManager::instance->usersSeasonProgression = *std::move(reply);
    usersSeasonProgressionFetchedEvent.Raise("");
}
