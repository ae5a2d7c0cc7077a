#pragma once
// The player's own race is over, though others may still ride: place, figures and trophies over the finish camera.
// Goes on by itself after a while.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
} // namespace engine

class AllVehicleManager;
class FigureRow;
struct CampaignProgressionData;
struct FTUERewardData;

class UiGameOverScreen : public UIScreen {
public:
    engine::Ref<engine::Object> m_finishWord, m_knockOutWord; // shown until the panel appears
    engine::Ref<engine::Object> gameOverPanel;
    engine::Ref<engine::Label> playerRankText, m_rankSuffix;
    std::vector<engine::Ref<FigureRow>> m_rows;
    engine::Ref<engine::Object> trophiesEarnedObject;
    engine::Ref<engine::Label> numberOfTrophiesAdded, countDownTimerText;
    engine::Ref<engine::Object> winRibbonObject, winRibbonObject_2, loseRibbonObject;
    std::vector<engine::Ref<engine::Label>> m_EndFlavourtext; // for the first place, the next two, and the rest
    MORE_FIELDS(UIScreen, m_finishWord, m_knockOutWord, gameOverPanel, playerRankText, m_rankSuffix, m_rows,
                trophiesEarnedObject, numberOfTrophiesAdded, countDownTimerText, winRibbonObject, winRibbonObject_2,
                loseRibbonObject, m_EndFlavourtext)
    MORE_HANDLERS(UIScreen, ShowRaceRewardScreen)

    void ShowRaceRewardScreen(); // the button "Continue"

    int rank = 0; // the player's place in the final order, from 1
    bool m_isWin = false;
    bool m_isBusyEvaluating = false; // a continue is being processed

    void OnEnable() override;
    void OnFrame() override;

private:
    engine::Routine Reveal();
    void ShowPanel();
    void ShowFigures();
    void ShowTrophies();
    std::optional<int> FindTrophies() const; // that the race gave; empty if it is not told
    void ShowFlavour();
    void PlayRaceEnd() const;

    void OnGamePlayDataNormalMode();
    void OnGamePlayDataCampaignMode();
    void OnCampaignProgress(const CampaignProgressionData& progress);
    void OnRaceEndFailed(int code);
    void OnSuccess(const FTUERewardData& reply);
    void GoTo(eScreens screen);

    engine::Ref<AllVehicleManager> m_allVehicleManager;
    double m_countdown = 0; // seconds until it goes on by itself
    bool m_countdownEnd = false;
    bool m_hasShownAd = false;
    bool m_isCampaignEnded = false; // on the server; only the campaign's progress is missing
    bool m_isReported = false;      // to analytics
};
