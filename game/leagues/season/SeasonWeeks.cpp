/*
 * Runs the challenge screen's tabs, one for each week and tab 0 for today's, and filters the list
 * below them. A fetched progression refreshes all tabs and then selects the player's own choice,
 * or a tab found by FindTab if there is none yet. The premium toggle replaces the week filter with
 * one across all weeks, and refreshes leave that list alone while it is on. A check each second
 * asks for a new progression when the day changes.
 */
#include "SeasonWeeks.h"

#include "SeasonManager.h"
#include "WeekButtons.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/leagues/challenges/ChallengeList.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>
#include <utility>

using namespace engine;

REGISTER_COMPONENT(SeasonWeeks)

namespace {

// Without a progression this is 0, which locks every weekly tab and leaves tab 0 open.
int GetCurrentWeek() {
    const auto& progression = BackendDataManager::instance->usersSeasonProgression;
    return progression ? ParseInt(progression->data.week) : 0;
}

WeekButtons::State Count(int week) {
    WeekButtons::State state{.week = week, .isLocked = week > GetCurrentWeek()};
    for (const auto& each : ChallengesManager::Instance->activeChallenges) {
        if (each->week != week) continue;
        ++state.total;
        state.completed += each->isCompleted;
        state.isWaiting |= each->CanBeCollected();
    }
    return state;
}

} // namespace

void SeasonWeeks::OnEnable() {
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &SeasonWeeks::Refresh);
    // Each opening forgets the earlier choice, so the tab is picked afresh.
    m_isChosen = false;
    toggle->SetQuietly(false);
    Refresh();
    // An empty day makes the first check just note the date without asking.
    m_day = {};
    Invoke(&SeasonWeeks::FollowDay, 0, 1);
}

// The next day or week may begin while the screen is shown.
void SeasonWeeks::FollowDay() {
    constexpr double Grace = 3; // seconds, so that the server's clock is past midnight, too
    // At two seconds past midnight this is still the day before; it turns at three.
    const DateTime day = (OzyX::GameData::ServerNow() - TimeSpan::FromSeconds(Grace)).Date();
    const DateTime before = std::exchange(m_day, day);
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (season && before != DateTime() && before != day)
        OzyXManager::instance->FetchUsersSeasonProgression(season->data.id);
}

void SeasonWeeks::Refresh(const std::string&) {
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (!season) return;
    // One more than the weeks, for tab 0: 12 weeks make 13 tabs.
    const int count = static_cast<int>(season->data.challenges.weekly_challenges.size()) + 1;
    for (int week = 0; week < count; ++week) {
        // Weeks run upwards, so at most one tab is missing at each step. Tab 0 is the pattern and
        // has to be in the layout.
        if (week == static_cast<int>(weekTabs->GetChildCount())) GetWorld().Copy(weekTabs->GetChild(0), weekTabs);
        WeekButtons& tab = GetTab(week);
        tab.Show(Count(week));
        tab.m_onPress = [this, week] { Week_X_ButtonClicked(week); };
    }
    if (toggle->m_isOn) return;
    Select(m_isChosen ? mPreviousSelectedWeek : FindTab());
}

WeekButtons& SeasonWeeks::GetTab(int week) const {
    return *weekTabs->GetChild(static_cast<std::size_t>(week)).Get<WeekButtons>();
}

int SeasonWeeks::FindTab() const {
    // The lowest week with something to collect comes first, then today's tab while it has
    // unfinished challenges, then the current week.
    for (int week = 0; week <= GetCurrentWeek(); ++week)
        if (Count(week).isWaiting) return week;
    const auto today = Count(0);
    return today.completed < today.total ? 0 : GetCurrentWeek();
}

void SeasonWeeks::Select(int week) {
    // Keeps the selection on a tab that exists: with 13 tabs, 14 becomes 12.
    mPreviousSelectedWeek = std::clamp(week, 0, static_cast<int>(weekTabs->GetChildCount()) - 1);
    GetTab(mPreviousSelectedWeek).button->SetQuietly(true);
    const bool isLocked = mPreviousSelectedWeek > GetCurrentWeek();
    mLockedMessageRef->GetObject().SetActive(isLocked);
    if (isLocked) {
        const TimeSpan wait = SeasonManager::Instance().GetTimeToWeek(mPreviousSelectedWeek);
        mLockedMessageRef->SetText(Format(LocalizationUtility::GetTermValue("SEASON_WEEK_LOCKED"),
                                          {mPreviousSelectedWeek, wait.Days(), wait.Hours()}));
    }
    // The filter carries its own copy of the week, so a later selection does not alter it.
    m_list->Show([shown = mPreviousSelectedWeek](const Challenge& each) { return each.week == shown; });
}

void SeasonWeeks::Week_X_ButtonClicked(int week) {
    AnalyticsHandlerHelper::Button_Clicked("Week");
    m_isChosen = true;
    // A pressed week ends the premium view; otherwise later refreshes would go on skipping the
    // selection.
    toggle->SetQuietly(false);
    Select(week);
}

void SeasonWeeks::ChangeWeekByArrowButton(const std::string& side) {
    const int week = mPreviousSelectedWeek + (side == "left" ? -1 : 1);
    // The arrows stop at both ends instead of wrapping round. Any side but left means right.
    if (week >= 0 && week < static_cast<int>(weekTabs->GetChildCount())) Week_X_ButtonClicked(week);
}

void SeasonWeeks::ShowPremium(bool isOn) {
    // Switching off returns to the week that was selected before, which the premium view leaves
    // untouched.
    if (!isOn) return Select(mPreviousSelectedWeek);
    GetTab(mPreviousSelectedWeek).button->SetQuietly(false); // the list holds all weeks
    mLockedMessageRef->GetObject().SetActive(false);
    m_list->Show([](const Challenge& each) { return each.challengeData.is_premium; });
}
