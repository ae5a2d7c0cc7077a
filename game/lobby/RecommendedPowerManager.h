#pragma once
#include "game/records/RecommendedPowerData.h"

// The power rating that the game advises for a number of trophies.
class RecommendedPowerManager {
public:
    static RecommendedPowerManager& Instance();
    void PopulateData(const std::vector<ApiResponse::Recom_Data>& a_data) { m_recomPowerList = a_data; }
    // That of the range around the count, else of the first range; 1 if there are none.
    int GetRecommendedPower(int a_trophyCount) const;

private:
    std::vector<ApiResponse::Recom_Data> m_recomPowerList;
};
