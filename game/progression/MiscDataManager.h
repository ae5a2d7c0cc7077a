#pragma once
// The miscellaneous values of the content server.
#include "game/records/MiscData.h"

class MiscDataManager {
public:
    static constexpr int CHALLENGE_UNLOCK_LEVEL = 3; // the player level that opens seasons and challenges

    static MiscDataManager& Instance();

    void PopulateData(const ApiResponse::MiscData& a_data);
    int GetPowerRatingMultipliyer(std::string_view a_name) const; // 0 for an unknown name

    int m_dumbAiMatchCount = 0;
    std::optional<ApiResponse::Ad_Data> interstitialAdsControlDetails;
    int m_pvpUnlockLevel = 0; // the player level that opens multiplayer races

private:
    std::vector<GameItem> m_powerRatingMultiplier;
};
