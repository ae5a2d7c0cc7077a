#include "SeasonManager.h"

SeasonManager& SeasonManager::Instance() {
    static SeasonManager instance;
    return instance;
}

void SeasonManager::SetSeason(const FetchSeasonStaticDataData& a_season, const std::string& a_seasonId) {
    dt_endTime = engine::DateTime::Parse(a_season.end_time).value_or(engine::DateTime());
    m_seasonId = a_seasonId;
    FetchSeasonStaticData holder;
    holder.data = a_season;
    m_fetchSeasonStaticData = std::make_shared<const FetchSeasonStaticData>(std::move(holder));
    m_isProcessComplete = true;
}
