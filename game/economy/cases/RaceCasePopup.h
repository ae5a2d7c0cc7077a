#pragma once
// The selected race chest: what it may hold for this player and how likely, and how to open it.
#include "game/shell/popups/UiPopup.h"

namespace engine {
class Button;
class Rect;
class Shape;
} // namespace engine

class Chest;

class RaceCasePopup : public UiPopup {
public:
    engine::Ref<engine::Rect> m_panel;
    engine::Ref<engine::Object> raceCaseImage, countBadgeGO, keyCountParentGO, keyImage, m_rewards;
    engine::Ref<engine::Shape> keyFillerImg;
    engine::Ref<engine::Label> raceCaseInfoTxt, countBadgeTxt, keyCountTxt, timerTxt, m_draws;
    engine::Ref<engine::Button> m_act, m_gems; // opens, or leads to where the keys are; opens at once
    engine::Ref<engine::Label> m_actText, currencyCountTxt;
    MORE_FIELDS(UiPopup, m_panel, raceCaseImage, countBadgeGO, keyCountParentGO, keyImage, m_rewards, keyFillerImg,
                raceCaseInfoTxt, countBadgeTxt, keyCountTxt, timerTxt, m_draws, m_act, m_gems, m_actText,
                currencyCountTxt)
    MORE_HANDLERS(UiPopup, ClaimNow_BtnClicked, OpenNowWithGemsBtnClicked)

    static void Open(const Chest& chest, bool isReward);
    void ClaimNow_BtnClicked();
    void OpenNowWithGemsBtnClicked();
    void OnEnable() override;
    void OnFrame() override;

private:
    void ShowPossibleRewards(const Chest& chest);
    void ShowKeys(const Chest& chest);
    std::function<void()> Unlock(); // when the server has answered
    bool IsTooEarly() const;        // a double press on what was here before
    bool m_isWaiting = false;       // for its answer
    double m_openedAt = 0;          // game seconds
};
