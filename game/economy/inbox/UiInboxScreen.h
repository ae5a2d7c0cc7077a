#pragma once
// The inbox: news and gifts under a tab each, and the letter that the player has chosen beside them. Its first custom
// data is the tab to open, an InboxTab.
#include "InboxSystem.h"
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Image;
class Label;
class Toggle;
} // namespace engine

class InboxItem;
class RewardRow;

class UiInboxScreen : public UIScreen {
public:
    engine::Ref<engine::Toggle> newsButton, rewardsButton;
    engine::Ref<engine::Object> m_items, m_letter; // the rows; the chosen letter
    engine::Ref<engine::Label> m_emptyText, m_title, m_body, m_endsIn;
    engine::Ref<engine::Image> m_picture; // shown in place of the texts
    engine::Ref<engine::Object> redirectObject, m_gift;
    engine::Ref<RewardRow> m_reward;
    MORE_FIELDS(UIScreen, newsButton, rewardsButton, m_items, m_letter, m_emptyText, m_title, m_body, m_endsIn,
                m_picture, redirectObject, m_gift, m_reward)
    MORE_HANDLERS(UIScreen, NewsTabClicked, RewardsTabClicked, GoButtonClicked, CollectButtonClickedOnRewardsPanel)

    void NewsTabClicked();
    void RewardsTabClicked();
    void GoButtonClicked();
    void CollectButtonClickedOnRewardsPanel();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void OpenTab(InboxTab tab);
    void TakeList(InboxTab tab);
    void TellFailure(InboxTab tab);
    void ShowCounts(); // of what waits, on the tabs
    void ListLetters();
    void ShowLetter(InboxItem& item);

    InboxTab m_tab = InboxTab::News;
    engine::Maybe<InboxItem> m_chosen;
};
