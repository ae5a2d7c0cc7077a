#include "ChallengesManager.h"

#include "ChallengesFlag.h"
#include "RaceRules.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/UserData.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(ChallengesManager)

namespace {
constexpr const char* StoredReports = "UnsentChallenges";
}

void Challenge::SetProgress(float value) { progressDifference = value - std::exchange(progress, value); }
float Challenge::GetTarget() const { return ParseFloat(challengeData.x_value); }

bool Challenge::CanBeCollected() const {
    return isCompleted && !isClaimed &&
           (!challengeData.is_premium || BackendDataManager::instance->playerProfileData.data.has_season_pass);
}

void ChallengesManager::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Add(this,
                                                                               &ChallengesManager::TakeProgression);
    OnMenuDeed.Add(this, [this](CHALLENGE_ID kind) { UpdateMenuChallenges(kind); });
    GetWorld().m_onSceneLoaded.Add(this, [](const std::string& scene) {
        if (scene == ToName(eScenes::MainMenu)) CountInMenu(CHALLENGE_ID::LOGIN_X_TIMES_IN_A_DAY);
    });
    Invoke(&ChallengesManager::FollowSeason, 1, 1);
}

// Whichever menu is open when a season ends shows the next one.
void ChallengesManager::FollowSeason() {
    if (GetWorld().IsSceneLoaded(ToName(eScenes::MainMenu))) SeasonManager::Instance().AskForNext();
}

void ChallengesManager::TakeProgression(const std::string&) {
    if (!BackendDataManager::instance->seasonStaticData) return;
    const bool isFirst = activeChallenges.empty();
    if (m_seasonEnd != SeasonManager::Instance().dt_endTime) ForgetSeason();
    Init();
    UpdateChallengesProgressionAsPerServer();
    if (isFirst) ReadUnsent();
    if (!m_unsent.empty()) Send(std::exchange(m_unsent, {})); // the server can be reached again

    // A menu that was open before found none to count the login for.
    const bool isMenuOpen = GetWorld().IsSceneLoaded(ToName(eScenes::MainMenu));
    if (isFirst && isMenuOpen) UpdateMenuChallenges(CHALLENGE_ID::LOGIN_X_TIMES_IN_A_DAY);
}

// The next season may have the same challenges, which then start at 0 again.
void ChallengesManager::ForgetSeason() {
    if (m_seasonEnd != DateTime()) m_unsent.clear();
    m_seasonEnd = SeasonManager::Instance().dt_endTime;
    activeChallenges.clear();
    challengeProgressDifference.clear();
}

// The season may end during a race. The server counts what is reported after that for the next one.
void ChallengesManager::LeaveOldSeason() {
    if (m_seasonEnd == DateTime() || SeasonManager::Instance().timeRemaining() > TimeSpan()) return;
    for (const auto& each : activeChallenges) {
        each->progress = 0;
        each->isCompleted = each->isClaimed = false;
    }
    m_unsent.clear();
    m_seasonEnd = {};
}

void ChallengesManager::Init() {
    const SeasonChallenges& lists = BackendDataManager::instance->seasonStaticData->data.challenges;
    const FetchUsersSeasonProgressionData& now = BackendDataManager::instance->usersSeasonProgression->data;
    const auto known = std::exchange(activeChallenges, {});
    const auto add = [&](const auto& list, int week) {
        for (const auto& each : list.challenges) {
            const auto same =
                std::ranges::find(known, each.id, [](const auto& challenge) { return challenge->challengeData.id; });
            activeChallenges.push_back(same != known.end() ? *same
                                                           : std::make_shared<Challenge>(Challenge{each, week}));
        }
    };
    for (const DailyChallenge& list : now.new_user ? lists.new_user_challenges : lists.daily_challenges)
        if (list.day == now.day) add(list, 0);
    // Past midnight, what was begun the day before can still be finished and collected while the game runs.
    const auto isOpen = [this](const Challenge& each) {
        return each.week == 0 && (each.progress > 0 || each.isCompleted) && !each.isClaimed &&
               !GetActiveChallengeDetails(each.challengeData.id);
    };
    std::ranges::copy_if(known, std::back_inserter(activeChallenges), isOpen,
                         [](const auto& each) -> const Challenge& { return *each; });
    int week = 0;
    for (const WeeklyChallenge& list : lists.weekly_challenges) {
        ++week;
        if (ParseInt(list.week) <= ParseInt(now.week)) add(list, week);
    }
}

// Progress only grows within a season. A reply may be older than our last report, and has whole numbers only: smaller
// values are ignored.
void ChallengesManager::UpdateChallengesProgressionAsPerServer() {
    for (const auto& known : BackendDataManager::instance->usersSeasonProgression->data.challenges)
        if (const auto challenge = GetActiveChallengeDetails(known.challenge_id)) {
            challenge->progress = std::max(challenge->progress, static_cast<float>(known.progression)); // not a gain
            challenge->isCompleted |= known.is_completed;
            challenge->isClaimed |= known.is_claimed;
        }
}

std::shared_ptr<Challenge> ChallengesManager::GetActiveChallengeDetails(std::string_view challengeId) const {
    for (const auto& each : activeChallenges)
        if (each->challengeData.id == challengeId) return each;
    return {};
}

bool ChallengesManager::HasAdvanced(const std::shared_ptr<Challenge>& challenge) const {
    return std::ranges::count(challengeProgressDifference, challenge,
                              &std::pair<std::shared_ptr<Challenge>, float>::first) > 0;
}

void ChallengesManager::UpdateChallengeData(const InGameChallenges& aInGameChallenges) {
    if (!ChallengesFlag::AreChallengesOpen() || !OzyXManager::instance) return;
    LeaveOldSeason();
    challengeProgressDifference.clear();
    Batch ucp;
    for (const auto& each : activeChallenges) {
        each->progressDifference = 0; // was an earlier race's
        if (each->isCompleted) continue;
        const auto gain = CountRace(aInGameChallenges, each->challengeData);
        if (!gain) continue;
        if (!gain->completes) {
            AppendProgress(each, gain->amount, ucp);
            continue;
        }
        each->isCompleted = true;
        ucp.push_back({each->challengeData.id, 1, true});
    }
    Send(ucp);
}

void ChallengesManager::CountInMenu(CHALLENGE_ID kind, float amount) {
    if (Instance) Instance->UpdateMenuChallenges(kind, amount);
}

void ChallengesManager::UpdateMenuChallenges(CHALLENGE_ID individualChallengeIdToUpdate, float amount) {
    if (!ChallengesFlag::AreChallengesOpen() || !OzyXManager::instance) return;
    LeaveOldSeason();
    const bool isClaim = individualChallengeIdToUpdate == CHALLENGE_ID::CLAIM_ANY_REWARD_X_TIMES_FROM_Y;
    for (const auto& each : activeChallenges) {
        const FetchSeasonStaticDataChallenge& task = each->challengeData;
        if (each->isCompleted || GetChallengeId(task.event_key) != individualChallengeIdToUpdate) continue;
        if (isClaim && task.y_value != ToName(SceneController::GetCurrentScreen())) continue;
        Batch ucp;
        AppendProgress(each, amount, ucp);
        if (!ucp.empty()) Send(ucp);
    }
}

void ChallengesManager::AppendProgress(const std::shared_ptr<Challenge>& aChallenge, float aProgress, Batch& ucp) {
    Challenge& challenge = *aChallenge;
    if (challenge.progress != 0) {
        const auto known = std::ranges::find(challengeProgressDifference, aChallenge,
                                             &std::pair<std::shared_ptr<Challenge>, float>::first);
        if (known != challengeProgressDifference.end()) known->second = challenge.progress;
        else challengeProgressDifference.emplace_back(aChallenge, challenge.progress);
    }
    challenge.SetProgress(challenge.progress + aProgress);
    const FetchSeasonStaticDataChallenge& task = challenge.challengeData;
    if (task.x_value.empty()) return LogWarning("X value of " + task.description + " is incorrect");
    challenge.isCompleted = challenge.progress >= challenge.GetTarget();
    ucp.push_back({task.id, std::min(challenge.progress, challenge.GetTarget()), challenge.isCompleted});
}

void ChallengesManager::Send(const Batch& ucp) {
    OzyXManager::instance->SetUsersChallengeProgression(IfAlive(this, [this] { OnSuccessChallengeUpdate(); }), ucp,
                                                        IfAlive(this, [this, ucp, season = m_seasonEnd](int code) {
                                                            if (season == m_seasonEnd) KeepUnsent(ucp, code);
                                                        }));
}

// Reports may be repeated or come late: the server keeps the highest progress.
void ChallengesManager::KeepUnsent(const Batch& ucp, int code) {
    if (OzyX::ResopnseCode::IsRefusal(code)) return;
    m_unsent.insert(m_unsent.end(), ucp.begin(), ucp.end());
    Preferences::Get().SetText(StoredReports, ToJson(Unsent{OzyX::UserData::UserId(), m_seasonEnd, m_unsent}));
    Preferences::Get().Save();
}

// The game may have been closed before the network came back.
void ChallengesManager::ReadUnsent() {
    const auto kept = FromJson<Unsent>(Preferences::Get().GetText(StoredReports));
    if (!kept || kept->player != OzyX::UserData::UserId() || kept->season_end != m_seasonEnd) return;
    for (const UsersChallengeProgression& report : kept->reports)
        if (const auto challenge = GetActiveChallengeDetails(report.challenge_id)) {
            challenge->progress = std::max(challenge->progress, report.progression);
            challenge->isCompleted |= report.is_completed;
        }
    m_unsent = kept->reports;
}

void ChallengesManager::OnSuccessChallengeUpdate() const {
    if (Preferences& stored = Preferences::Get(); m_unsent.empty() && !stored.GetText(StoredReports).empty()) {
        stored.Delete(StoredReports);
        stored.Save();
    }
    int completed = 0;
    for (const auto& each : activeChallenges) {
        AnalyticsCommonData reward(each->challengeData.reward_items);
        AnalyticsHandlerHelper::Challenges_Progression(*each, completed += each->isCompleted,
                                                       static_cast<int>(activeChallenges.size()), &reward);
    }
}
