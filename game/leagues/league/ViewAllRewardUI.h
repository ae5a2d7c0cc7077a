#pragma once
// The trophy road from the first tier to the last. It leads from one waiting reward to the next, and closes after the
// last of them.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
class Rect;
class ScrollView;
} // namespace engine

class AllLeagueRewardItem;
class LeagueEmblem;

class ViewAllRewardUI : public UIScreen {
public:
    engine::Ref<engine::ScrollView> rewardsScrollView;
    engine::Ref<engine::Rect> rewardsContentPanel;
    engine::Ref<engine::Object> m_crossButton;
    engine::Ref<engine::Object> LeagueFixedItem; // the tier that the player looks at
    engine::Ref<LeagueEmblem> m_fixedEmblem;
    engine::Ref<engine::Label> m_fixedName;
    float autoScrollToFocusItemDelay = 0.5f;
    MORE_FIELDS(UIScreen, rewardsScrollView, rewardsContentPanel, m_crossButton, LeagueFixedItem, m_fixedEmblem,
                m_fixedName, autoScrollToFocusItemDelay)
    MORE_HANDLERS(UIScreen, hideAllReward)

    void hideAllReward();

    void OnEnable() override;
    void OnLateFrame() override;

private:
    void ShowRoad();
    void ItemClaimed();
    AllLeagueRewardItem* FindWaiting() const;
    AllLeagueRewardItem* FindNextGoal() const;
    void ScrollToFocus();

    struct TierPlace {
        engine::Ref<AllLeagueRewardItem> item;
        int tierNo;
    };
    std::vector<TierPlace> m_tiers;
    std::vector<engine::Ref<AllLeagueRewardItem>> m_places; // all, in the road's order
    int m_shownTier = 0;                                    // in the fixed header
};
