#include "UiSeasonChallengesScreen.h"

#include "SeasonButtonScript.h"
#include "SeasonTrack.h"
#include "TierIncrementPopup.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ClaimMilestoneRewardsManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/leagues/ChallengesFlag.h"
#include "game/leagues/SeasonManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiSeasonChallengesScreen)

void UiSeasonChallengesScreen::OnEnable() {
    ClaimMilestoneRewardsManager::dataUpdatedEvent.Hear(this, &UiSeasonChallengesScreen::Init);
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this,
                                                                                &UiSeasonChallengesScreen::InitWith);
    Invoke(&UiSeasonChallengesScreen::ShowTime, 0, 1);
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (season) OzyXManager::instance->FetchUsersSeasonProgression(season->data.id);
    Init();
    if (SeasonButtonScript::IsRewardWaiting()) RewardsButtonClicked();
    else ChallengesButtonClicked();
}

void UiSeasonChallengesScreen::InitWith(const std::string&) {
    Init();
    TierIncrementPopup::ShowIfReached();
}

void UiSeasonChallengesScreen::Init() {
    const BackendDataManager& data = *BackendDataManager::instance;
    m_RewardsBadge->SetActive(SeasonButtonScript::IsRewardWaiting());
    m_ChallengeBadge->SetActive(SeasonButtonScript::IsChallengeWaiting());
    m_getNowButton->SetActive(!data.playerProfileData.data.has_season_pass);
    if (!data.seasonStaticData || !data.usersSeasonProgression) return;
    const auto& season = data.seasonStaticData->data;
    seasonNameText->SetTerm(season.name);
    const MilestoneDetails& progress = data.usersSeasonProgression->data.milestone_details;
    if (season.milestones.empty()) return;
    const int last = static_cast<int>(season.milestones.size());
    const int tier = std::clamp(progress.current_milestone, 1, last);
    const int score = progress.current_score, wanted = season.milestones[static_cast<std::size_t>(tier - 1)].flags;
    tierProgressionFiller->m_fill =
        wanted > 0 ? std::clamp(static_cast<float>(score) / static_cast<float>(wanted), 0.0f, 1.0f) : 0;
    tier_Progression_Text->SetText(std::to_string(score) + "/" + std::to_string(wanted));
    rank_Text->SetText(std::to_string(tier));
}

// Who still looks when it ends wants to see the next one; by then the server's clock has come there, too.
void UiSeasonChallengesScreen::ShowTime() {
    constexpr double Grace = 3; // seconds
    const TimeSpan left = SeasonManager::Instance().timeRemaining();
    endsInText->SetText(LocalizationUtility::GetTermValue(LocalizeKey::SEASONS_SCREEN_ENDS_IN_TEXT) + " " +
                        SeasonButtonScript::GetTimeRemainingText(left));
    const bool isOver = left.TotalSeconds() < -Grace;
    if (isOver && !m_isOver)
        OzyXManager::instance->FetchUsersSeasonProgression(SeasonManager::Instance().m_fetchSeasonStaticData->data.id);
    m_isOver = isOver;
}

void UiSeasonChallengesScreen::Open(Toggle& tab, const Object& panel) {
    tab.SetQuietly(true);
    for (const auto& each : {mainDataChallenges, rewardsTab, m_perksTab, m_leaderboardTab})
        each->SetActive(&*each == &panel);
}

void UiSeasonChallengesScreen::ChallengesButtonClicked() { Open(*ChallangeButton, *mainDataChallenges); }
void UiSeasonChallengesScreen::RewardsButtonClicked() { Open(*RewardButton, *rewardsTab); }
void UiSeasonChallengesScreen::PerksButtonClicked() { Open(*PerkButton, *m_perksTab); }
void UiSeasonChallengesScreen::LeaderBoardButtonClicked() { Open(*LeaderBoardButton, *m_leaderboardTab); }

void UiSeasonChallengesScreen::ShowNextReward() {
    RewardsButtonClicked();
    m_track->GoToNext();
}

void UiSeasonChallengesScreen::OpenSeasonPassScreen() {
    if (ChallengesFlag::AreChallengesOpen())
        SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SeasonPassPuchaseScreen);
}
