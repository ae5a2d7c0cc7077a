#pragma once
// The game's wrapper of the platform's game services. Nothing is reported of a player who is not signed in.
#include "engine/core/Component.h"

#include <cstdint>
#include <string>

class GPGSAdapter : public engine::Component {
public:
    static inline engine::Ref<GPGSAdapter> sInstance;
    static GPGSAdapter& Instance(); // made at its first use

    void Init(); // signs in, but never again by itself after a refusal at the very first start
    static bool Authenicated();
    void SignOut();

    void ShowLeaderboardsUI();
    void ShowLeaderboardUI(const std::string& leaderboardId);
    void SetDefaultLeaderboardForUI(const std::string& leaderboardId);
    void SubmitLeaderboardScore(const std::string& leaderboardId, std::int64_t score);
    void ShowAchievementsUI();
    void UnlockAchievement(const std::string& achievementId);
    void IncrementalAchievement(const std::string& achievementId, int incrementSteps);

    void OnCreate() override;
};
