#include "MiscDataManager.h"

#include "engine/core/PerRun.h"

#include <algorithm>

MiscDataManager& MiscDataManager::Instance() { return engine::OfThisRun<MiscDataManager>(); }

void MiscDataManager::PopulateData(const ApiResponse::MiscData& a_data) {
    if (a_data.power_rating) m_powerRatingMultiplier = *a_data.power_rating;
    m_dumbAiMatchCount = a_data.dumb_ai_match_count;
    interstitialAdsControlDetails = a_data.ad_data;
    m_pvpUnlockLevel = a_data.pvp_unlock_level;
}

int MiscDataManager::GetPowerRatingMultipliyer(std::string_view a_name) const {
    const auto it = std::ranges::find(m_powerRatingMultiplier, a_name, &GameItem::id);
    return it == m_powerRatingMultiplier.end() ? 0 : it->units;
}
