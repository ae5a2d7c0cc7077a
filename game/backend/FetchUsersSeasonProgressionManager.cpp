#include "FetchUsersSeasonProgressionManager.h"

#include "BackendDataManager.h"
#include "engine/core/Json.h"
#include "game/leagues/season/SeasonManager.h"

void FetchUsersSeasonProgressionManager::parseJson(const std::string& json) {
    auto reply = engine::FromJson<FetchUsersSeasonProgression>(json);
    if (!reply) return;
    SeasonManager::Instance().Follow(reply->data);
    BackendDataManager& held = *BackendDataManager::instance;
    if (held.seasonStaticData) held.seasonStaticData = SeasonManager::Instance().m_fetchSeasonStaticData;
    if (const auto pass = reply->data.has_season_pass) held.playerProfileData.data.has_season_pass = *pass;
    held.usersSeasonProgression = *std::move(reply);
    usersSeasonProgressionFetchedEvent.Raise("");
}
