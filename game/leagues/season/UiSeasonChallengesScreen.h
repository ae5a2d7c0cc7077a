#pragma once
// The season: how far the player is, its tiers with their rewards, and the way to the pass.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

class SeasonTrack;

class UiSeasonChallengesScreen : public UIScreen {
public:
    engine::Ref<engine::Label> seasonNameText, endsInText;
    engine::Ref<engine::Object> m_getNowButton, m_RewardsBadge, m_ChallengeBadge, mainDataChallenges, rewardsTab;
    engine::Ref<engine::Object> m_perksTab, m_leaderboardTab;
    engine::Ref<engine::Toggle> ChallangeButton, RewardButton, PerkButton, LeaderBoardButton;
    engine::Ref<SeasonTrack> m_track;
    MORE_FIELDS(UIScreen, seasonNameText, endsInText, m_getNowButton, m_RewardsBadge, m_ChallengeBadge,
                mainDataChallenges, rewardsTab, m_perksTab, m_leaderboardTab, ChallangeButton, RewardButton, PerkButton,
                LeaderBoardButton, m_track)
    MORE_HANDLERS(UIScreen, ChallengesButtonClicked, RewardsButtonClicked, PerksButtonClicked, LeaderBoardButtonClicked,
                  ShowNextReward, OpenSeasonPassScreen)

    void ChallengesButtonClicked();
    void RewardsButtonClicked();
    void PerksButtonClicked();
    void LeaderBoardButtonClicked();
    void ShowNextReward();
    void OpenSeasonPassScreen();

    void OnEnable() override;
    void OnDisable() override { CancelInvoke(); }

private:
    void Init();
    void InitWith(const std::string&);
    void ShowTime();
    void Open(engine::Toggle& tab, const engine::Object& panel);
};
