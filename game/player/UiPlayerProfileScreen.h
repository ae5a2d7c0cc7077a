#pragma once
// The player's name, level and statistics, and the rewards of all levels.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Image;
class Label;
class Shape;
class Toggle;
} // namespace engine

class NameInput;

class UiPlayerProfileScreen : public UIScreen {
public:
    engine::Ref<engine::Toggle> profileButton, levelRewardButton;
    engine::Ref<engine::Object> m_profilePanel, m_levelPanel;
    engine::Ref<NameInput> enteredNameText;
    engine::Ref<engine::Object> m_editGroup, m_saveGroup; // one of them is shown
    engine::Ref<engine::Image> m_portrait;                // of the selected superstar
    engine::Ref<engine::Label> playerUID_Text, level_Text, playerXP_Text;
    engine::Ref<engine::Shape> progressBar;
    engine::Ref<engine::Object> m_leagueReward, m_leagueRewardImage; // of the next milestone on the trophy road
    engine::Ref<engine::Label> m_leagueRewardTrophies;
    engine::Ref<engine::Label> gamesPlayed_text, rankedFirst_text, totalknockDown_text, winPercent_text,
        bestWinStreak_text, superStarUnlocked_text;
    MORE_FIELDS(UIScreen, profileButton, levelRewardButton, m_profilePanel, m_levelPanel, enteredNameText, m_editGroup,
                m_saveGroup, m_portrait, playerUID_Text, level_Text, playerXP_Text, progressBar, m_leagueReward,
                m_leagueRewardImage, m_leagueRewardTrophies, gamesPlayed_text, rankedFirst_text, totalknockDown_text,
                winPercent_text, bestWinStreak_text, superStarUnlocked_text)
    MORE_HANDLERS(UIScreen, ProfileTabClicked, LevelRewardsTabClicked, OnEditButtonClicked, OnNameSelect,
                  OnNameSaveButtonClicked, OnNameCancelButtonClicked, OnClickCopyButton)

    void ProfileTabClicked();
    void LevelRewardsTabClicked();
    void OnEditButtonClicked(); // the name, in a popup
    void OnNameSelect();
    void OnNameSaveButtonClicked();
    void OnNameCancelButtonClicked();
    void OnClickCopyButton();

    void OnEnable() override;

private:
    void OpenTab(bool isLevels);
    void EditName(bool isOn);
    void ShowOwnName();
    void OnNameAnswer(bool isTaken);
    void OnUserNameUpdated(const std::string& name);
    void ShowPlayer();
    void ShowFigures();
    void ShowLeagueReward();
};
