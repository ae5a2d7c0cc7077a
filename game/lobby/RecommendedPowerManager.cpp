#include "RecommendedPowerManager.h"

#include "engine/core/PerRun.h"

RecommendedPowerManager& RecommendedPowerManager::Instance() { return engine::OfThisRun<RecommendedPowerManager>(); }

int RecommendedPowerManager::GetRecommendedPower(int a_trophyCount) const {
    for (const auto& range : m_recomPowerList)
        if (range.min_trophy < a_trophyCount && a_trophyCount < range.max_trophy) return range.recommended_pw;
    return m_recomPowerList.empty() ? 1 : m_recomPowerList.front().recommended_pw;
}
