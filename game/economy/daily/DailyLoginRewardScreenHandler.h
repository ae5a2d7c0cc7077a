#pragma once
// The two login calendars: seven days in a row, and the month. Today's reward of each waits to be claimed; the week's
// is worth more after a video.
#include "engine/core/DateTime.h"
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

class DailyLoginRewardItem;
struct DailyLoginDataData;
struct WeeklyMonthlyData;

class DailyLoginRewardScreenHandler : public UIScreen {
public:
    engine::Ref<engine::Toggle> SevendayRewardBtn, CalenderRewardBtn;
    engine::Ref<engine::Object> SevenDayReward, CalenderReward; // one of them is shown
    engine::Ref<engine::Object> SevenDayRewardParent, CalenderRewardParent;
    engine::Ref<DailyLoginRewardItem> m_seventhDayReward;
    engine::Ref<engine::Label> RewardsTaglineText;
    engine::Ref<engine::Object> m_collectButtonParentGo; // asks whether to watch a video first
    engine::Ref<engine::Object> adButton;
    std::vector<engine::Ref<engine::Object>> imageOfCollectable;
    std::vector<engine::Ref<engine::Label>> m_collectableText; // the last is what the video adds
    MORE_FIELDS(UIScreen, SevendayRewardBtn, CalenderRewardBtn, SevenDayReward, CalenderReward, SevenDayRewardParent,
                CalenderRewardParent, m_seventhDayReward, RewardsTaglineText, m_collectButtonParentGo, adButton,
                imageOfCollectable, m_collectableText)
    MORE_HANDLERS(UIScreen, OpenTab, Collect, WatchAd, ClosePanel)

    void OpenTab(bool isMonth);
    void ClaimButtonClicked();
    void Collect();
    void WatchAd();
    void ClosePanel();

    void OnEnable() override;
    void OnDisable() override;
    bool OnBackKey() override;

private:
    void Refresh();  // asks the server what day it is
    void AskAgain(); // after a while, as the answer got lost
    void Fetch();
    void Draw();
    void Tick();
    void ShowPanel(const WeeklyMonthlyData& today);
    void SetClaiming(bool isOn);
    void Claim(bool hasWatchedAd);
    void OnClaimed(const std::string& type, const WeeklyMonthlyData& day, bool hasWatchedAd);
    WeeklyMonthlyData* FindToday() const; // none before the calendars came

    bool m_isMonth = false, m_isClaiming = false;
    bool m_isAskingAgain = false;     // the player was told of the first failure
    std::optional<bool> m_unanswered; // whether a video was watched for the day whose answer got lost
    std::vector<engine::Ref<DailyLoginRewardItem>> m_cards;
};
