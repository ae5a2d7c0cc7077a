#pragma once
// The season: how far the player is, its tiers with their rewards, and the way to the pass.
#include "game/shell/UIScreen.h"

namespace engine {
class Label;
class Shape;
class Toggle;
} // namespace engine

class UiSeasonChallengesScreen : public UIScreen {
public:
    engine::Ref<engine::Label> seasonNameText, endsInText, tier_Progression_Text, rank_Text;
    engine::Ref<engine::Shape> tierProgressionFiller;
    engine::Ref<engine::Object> m_getNowButton, m_RewardsBadge, m_ChallengeBadge, mainDataChallenges, rewardsTab;
    engine::Ref<engine::Toggle> ChallangeButton, RewardButton;
    MORE_FIELDS(UIScreen, seasonNameText, endsInText, tier_Progression_Text, rank_Text, tierProgressionFiller,
                m_getNowButton, m_RewardsBadge, m_ChallengeBadge, mainDataChallenges, rewardsTab, ChallangeButton,
                RewardButton)
    MORE_HANDLERS(UIScreen, ChallengesButtonClicked, RewardsButtonClicked, OpenSeasonPassScreen)

    void ChallengesButtonClicked();
    void RewardsButtonClicked();
    void OpenSeasonPassScreen();

    void OnEnable() override;
    void OnDisable() override { CancelInvoke(); }

private:
    void Init();
    void InitWith(const std::string&);
    void ShowTime();

    int m_tier = 0; // that the player has seen; 0 until the server has told it
};
