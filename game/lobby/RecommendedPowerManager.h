#pragma once
#include "game/records/RecommendedPowerData.h"

// The power rating that the game advises for a number of trophies.
class RecommendedPowerManager {
public:
    static RecommendedPowerManager& Instance();
    void PopulateData(const std::vector<ApiResponse::Recom_Data>& a_data) { m_recomPowerList = a_data; }
    // The first range around the count; without one the first of all, and 1 without any.
    int GetRecommendedPower(int a_trophyCount) const;

private:
    std::vector<ApiResponse::Recom_Data> m_recomPowerList;
};
