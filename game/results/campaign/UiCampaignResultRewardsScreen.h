#pragma once
// After a won campaign race: the rewards, and the player's progress to the next level.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
}

class RaceResultHeader;
class RewardRow;

class UiCampaignResultRewardsScreen : public UIScreen {
public:
    engine::Ref<RaceResultHeader> m_header;
    engine::Ref<RewardRow> RewardItemParent;
    engine::Ref<engine::Label> RewardType_Text;
    engine::Ref<engine::Object> ContinueButton;
    MORE_FIELDS(UIScreen, m_header, RewardItemParent, RewardType_Text, ContinueButton)
    MORE_HANDLERS(UIScreen, OnClick_ContinueButton)

    void OnClick_ContinueButton();

    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowRewards();
    void fillXpBar();
    void CheckForNextScreen();
    void TellSuperstar();

    bool isRewardContainSuperStar = false; // and it was not presented yet
    std::string m_superstar;               // its id
};
