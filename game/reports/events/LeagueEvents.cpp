/*
 * Turns moments in leagues, the season, challenges, the campaign and the tutorial into analytics
 * events. Each handler method gathers its values from its arguments and from the managers' current
 * state, then passes them with the caller's optional common record to LogEvent. Numbered pairs a
 * value with its position, so positions can be left out, while Values fills them from the first
 * one on. Since the managers are read at the moment of the call, an event describes the state at
 * that time and not at an earlier one. Only the tutorial's first steps keep state of their own, as
 * flags in the preferences.
 */
#include "Situation.h"
#include "Values.h"
#include "engine/storage/Preferences.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/analytics/FirstSteps.h"
#include "game/backend/BackendDataManager.h"
#include "game/campaign/CampaignManager.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/records/NewLeagueSystem.h"

using OzyX::AnalyticsHandler::EventType;

namespace {

// Before the season's progress has loaded, GetSeasonProgress gives a default record, so this needs
// no null check.
int GetMilestone() { return GetSeasonProgress().milestone_details.current_milestone; }
// The word for the challenge's kind. Challenge_Reward also writes its own pair for the same flag,
// where a challenge that isn't premium is "Free" and not "Daily".
const char* KindOf(const FetchSeasonStaticDataChallenge& challenge) {
    return challenge.is_premium ? "Premium" : "Daily";
}

} // namespace

// ---- Leagues and the season.

void AnalyticsHandlerHelper::League_Promotion(const NewLeagueSystem::League_tiersItem& a_currentTier,
                                              const NewLeagueSystem::League_tiersItem& a_prevTier,
                                              AnalyticsCommonData* commonData) {
    // Only the two tier names vary. The new tier comes first and the one left behind second, so
    // swapping the arguments would report the move backwards.
    LogEvent(
        EventType::League_Promotion,
        Numbered({{1, a_currentTier.tier_name}, {2, a_prevTier.tier_name}, {3, "true"}, {10, "true"}, {11, "Source"}}),
        commonData);
}

void AnalyticsHandlerHelper::Seasonpass_Tier_Up(AnalyticsCommonData* commonData) {
    // Reports the milestone after the current one: with current_milestone at 4 the event says 5.
    // The challenge events send the same number without the addition, so the two differ by one for
    // the same progress.
    LogEvent(EventType::Seasonpass_Tier_Up, Numbered({{1, GetMilestone() + 1}, {11, "Source"}}), commonData);
}

void AnalyticsHandlerHelper::League_Milestone_Reward(const std::string& a_name, AnalyticsCommonData* commonData) {
    // The race type may be unset, for example when no race has been chosen, and then the first
    // value is empty text. The scores don't depend on it and are sent either way.
    const auto& race = GamePlayDataManager::Instance().m_currentRaceType;
    const PlayerLevelDetails& scores = BackendDataManager::GetScores();
    LogEvent(EventType::League_Milestone_Reward,
             Numbered({{1, race ? Parts(race->m_id, race->m_race_type) : ""},
                       {2, a_name},
                       {6, scores.TROPHY},
                       {7, scores.TOTAL_TROPHIES},
                       {10, "true"},
                       {11, "| Source"}}),
             commonData);
}

void AnalyticsHandlerHelper::Season_Tierup_Reward(AnalyticsCommonData* commonData) {
    LogEvent(
        EventType::Season_Tierup_Reward,
        Numbered({{1, GetMilestone() + 1}, {7, BackendDataManager::GetScores().FLAGS}, {10, "true"}, {11, "Source"}}),
        commonData);
}

void AnalyticsHandlerHelper::Season_End_Reward(AnalyticsCommonData* commonData) {
    LogEvent(EventType::Season_End_Reward, {}, commonData);
}

// ---- Challenges.

void AnalyticsHandlerHelper::Challenges_Progression(const Challenge& a_Challenges, int completeCount, int totalCount,
                                                    AnalyticsCommonData* commonData) {
    const FetchSeasonStaticDataChallenge& challenge = a_Challenges.challengeData;
    // Values goes by order, so the empty text in seventh place must stay: without it the flags,
    // the completion state and "Source" would each move up one position. The sixth value is what
    // remains, so 3 completed of 10 gives 7.
    LogEvent(EventType::Challenges_Progression,
             Values(challenge.id, challenge.description, KindOf(challenge), GetMilestone(), completeCount,
                    totalCount - completeCount, "", BackendDataManager::GetScores().FLAGS, "true",
                    a_Challenges.isCompleted, "Source"),
             commonData);
}

void AnalyticsHandlerHelper::Challenge_Reward(const FetchSeasonStaticDataChallenge& aChallengeData, int aRewardQuantity,
                                              AnalyticsCommonData* commonData) {
    // Position 7 is the score with the reward added: a current_score of 120 and a reward of 30
    // give 150. The progress record must therefore not include this reward yet, or it would be
    // counted twice.
    LogEvent(EventType::Challenge_Reward,
             Numbered({{1, aChallengeData.id},
                       {2, aChallengeData.description},
                       {3, KindOf(aChallengeData)},
                       {4, GetMilestone()},
                       {6, aRewardQuantity},
                       {7, GetSeasonProgress().milestone_details.current_score + aRewardQuantity},
                       {8, GetSeasonProgress().day},
                       {10, aChallengeData.is_premium ? "True|Premium" : "True|Free"},
                       {11, "Source"}}),
             commonData);
}

// ---- The campaign.

void AnalyticsHandlerHelper::Campaign_Energy(bool auto_Refill, const std::string& last_Energy_Before_Auto_Refill,
                                             AnalyticsCommonData* commonData) {
    LogEvent(EventType::Campaign_Energy, Values(auto_Refill, last_Energy_Before_Auto_Refill), commonData);
}

void AnalyticsHandlerHelper::Campaign_Energy_Popup(bool popup_Came, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Campaign_Energy_Popup, Values(popup_Came), commonData);
}

void AnalyticsHandlerHelper::Act_Select_Details(const std::string& select_Type, const std::string& power_Quantity,
                                                const std::string& actName, AnalyticsCommonData* commonData) {
    // The act's name comes from the caller but the campaign's from the current selection. Without
    // a selected campaign the second part is empty and the event is still sent.
    const auto& campaign = CampaignManager::Instance().m_selectedCampaign;
    LogEvent(EventType::Act_Select_Details,
             Values(select_Type, Parts(actName, campaign ? campaign->m_name : ""), power_Quantity), commonData);
}

void AnalyticsHandlerHelper::Campaign_Narration(const std::string& narration_Msg_ID, const std::string& tap_Msg1,
                                                const std::string& click_Skip, AnalyticsCommonData* commonData) {
    // The screen is looked up here and not passed in, so send the event before leaving the screen
    // it is about.
    LogEvent(EventType::Campaign_Narration, Values(narration_Msg_ID, tap_Msg1, click_Skip, CurrentScreenName()),
             commonData);
}

void AnalyticsHandlerHelper::Act_Unlock_Details(const std::string& act_Unlock_Details, const std::string& act_Name,
                                                const std::string& power_Quantity, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Act_Unlock_Details, Values(act_Unlock_Details, act_Name, power_Quantity), commonData);
}

void AnalyticsHandlerHelper::Chapter_Unlock_Details(const std::string& unlocked_Level, const std::string& chapter_Name,
                                                    AnalyticsCommonData* commonData) {
    LogEvent(EventType::Chapter_Unlock_Details, Values(unlocked_Level, chapter_Name), commonData);
}

// ---- The tutorial.

void AnalyticsHandlerHelper::Ftue_Stage(int a_ftueStage, const std::string& a_screenName,
                                        AnalyticsCommonData* commonData) {
    // Only a stored value of exactly 1 counts as launched; any other number is reported as
    // "false".
    const bool isLaunched = engine::Preferences::Get().GetInt("IsFirstLaunchDone") == 1;
    LogEvent(EventType::FTUE_States, Values(a_ftueStage, a_screenName, isLaunched ? "true" : "false"), commonData);
}

// Defines one handler method that sends its single text as the event of the same name. The name
// must therefore exist both as an EventType and as a declared method of AnalyticsHandlerHelper,
// and renaming one without the other breaks the build.
#define STEP_EVENT(Name)                                                                                               \
    void AnalyticsHandlerHelper::Name(const std::string& param1, AnalyticsCommonData* commonData) {                    \
        LogEvent(EventType::Name, Values(param1), commonData);                                                         \
    }

STEP_EVENT(Campaign_FTUE)
STEP_EVENT(FTUE_Savepoint_1)
STEP_EVENT(FTUE_Savepoint_2)
STEP_EVENT(FTUE_Savepoint_3)
STEP_EVENT(FTUE_Savepoint_4)

void ReportFirstStep(const std::string& step, const std::string& preference) {
    // Sends a tutorial step once for each preference key. Any stored value other than zero means
    // it was sent before, and the flag is set right after the event. Two steps that shared a key
    // would block each other: the first one reported would silence the second.
    engine::Preferences& preferences = engine::Preferences::Get();
    if (preferences.GetInt(preference) != 0) return;
    AnalyticsHandlerHelper::Campaign_FTUE(step);
    preferences.SetInt(preference, 1);
}
