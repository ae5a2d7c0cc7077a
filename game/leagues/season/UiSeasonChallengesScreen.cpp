#include "UiSeasonChallengesScreen.h"

#include "SeasonButtonScript.h"
#include "SeasonManager.h"
#include "SeasonTrack.h"
#include "TierIncrementPopup.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ClaimMilestoneRewardsManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/leagues/challenges/ChallengesFlag.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/scenes/SceneController.h"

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
    if (data.seasonStaticData) seasonNameText->SetTerm(data.seasonStaticData->data.name);
}

void UiSeasonChallengesScreen::ShowTime() {
    endsInText->SetText(LocalizationUtility::GetTermValue(LocalizeKey::SEASONS_SCREEN_ENDS_IN_TEXT) + " " +
                        SeasonButtonScript::GetTimeRemainingText(SeasonManager::Instance().timeRemaining()));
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
