#pragma once
// The season's challenges: today's and each week's on a tab of its own. "Prefabs/SeasonWeeks" in a layout.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

class ChallengeList;
class WeekButtons;

class SeasonWeeks : public engine::Component {
public:
    engine::Ref<engine::Object> weekTabs; // its first child is copied
    engine::Ref<ChallengeList> m_list;
    engine::Ref<engine::Label> mLockedMessageRef;
    engine::Ref<engine::Toggle> toggle; // only what needs the season pass, of all weeks
    FIELDS(weekTabs, m_list, mLockedMessageRef, toggle)
    HANDLERS(ChangeWeekByArrowButton, ShowPremium)

    void Week_X_ButtonClicked(int week); // 0 = today
    void ChangeWeekByArrowButton(const std::string& side);
    void ShowPremium(bool isOn);

    void OnEnable() override;
    void OnDisable() override { CancelInvoke(); }

private:
    void FollowDay();
    void Refresh(const std::string& = {});
    WeekButtons& GetTab(int week) const;
    int FindTab() const; // rewards first, then today's, then this week's
    void Select(int week);

    engine::DateTime m_day; // the server's
    int mPreviousSelectedWeek = 0;
    bool m_isChosen = false; // by the player, since the screen was opened
};
