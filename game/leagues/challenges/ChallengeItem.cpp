#include "ChallengeItem.h"

#include "ChallengesManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/lobby/RaceManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(ChallengeItem)

void ChallengeItem::Init(const std::shared_ptr<Challenge>& aChallenge, bool showsGain) {
    m_challenge = aChallenge;
    const FetchSeasonStaticDataChallenge& task = aChallenge->challengeData;
    m_nameText->SetTerm(task.name);
    discription_Text->SetTerm(task.description);
    if (aChallenge->week == 0) m_dayText->SetTerm("CHALLENGE_TODAY");
    else m_dayText->SetText(Format(LocalizationUtility::GetTermValue("CHALLENGE_WEEK"), {aChallenge->week}));
    m_rewards->Show(task.reward_items);
    const float before = aChallenge->progress - aChallenge->progressDifference;
    const float gain = std::min(aChallenge->progressDifference, aChallenge->GetTarget() - before); // not beyond the end
    currentEarn_Text->SetText(showsGain && gain > 0 ? "+" + Number(gain, "#,##0.#") : "");
    Refresh();
}

void ChallengeItem::Refresh() {
    const Challenge& now = *m_challenge;
    const float target = now.GetTarget();
    progressFiller->m_fill = now.isCompleted ? 1 : target > 0 ? std::clamp(now.progress / target, 0.0f, 1.0f) : 0;
    const float shown = now.isCompleted ? target : now.progress;
    mCurrentProgress->SetText(Number(shown, "#,##0.#") + "/" + Number(target, "#,##0.#"));
    const bool isShut =
        now.challengeData.is_premium && !BackendDataManager::instance->playerProfileData.data.has_season_pass;
    goldButtonObject->SetActive(isShut);
    goButtonObject->SetActive(!isShut && !now.isCompleted);
    collectButtonObject->GetObject().SetActive(!isShut && now.isCompleted && !now.isClaimed);
    claimedButtonObject->SetActive(!isShut && now.isCompleted && now.isClaimed);
    collectButtonObject->SetInteractable(!m_isWaiting);
}

void ChallengeItem::Collect() {
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue("K_BUTTON_CLAIM_NOW"));
    m_isWaiting = true;
    Refresh();
    // The list may be gone when the answer comes: the season must learn of the new points all the same.
    const std::function<void()> settle = IfAlive(this, [this] {
        m_isWaiting = false;
        Refresh();
    });
    const auto done = [challenge = m_challenge, settle] {
        challenge->isClaimed = true;
        const auto rewards = ListRewards(challenge->challengeData.reward_items);
        AnalyticsCommonData gain(challenge->challengeData.reward_items);
        AnalyticsHandlerHelper::Challenge_Reward(challenge->challengeData, rewards.empty() ? 0 : rewards.back().units,
                                                 &gain);
        OzyXManager::instance->FetchUsersSeasonProgression(BackendDataManager::instance->seasonStaticData->data.id);
        settle();
    };
    const auto onRefused = [challenge = m_challenge, settle](int code) {
        challenge->isClaimed |= code == OzyX::ResopnseCode::ERR_REWARD_ALREADY_CLAIMED_1;
        settle();
    };
    OzyXManager::instance->ClaimChallengeRewards(m_challenge->challengeData.id, done, onRefused);
}

void ChallengeItem::Go() {
    AnalyticsHandlerHelper::Button_Clicked("GO");
    PopupManager::Instance->HideAll();
    RaceManager::Instance().GetCurrentAvailableRaces(ToName(eScreens::CampaignModeScreen));
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::CampaignModeScreen, eScreens::HomeScreen);
    GamePlayDataManager::Instance().SetSelectedGameMode(GAME_MODE::eRANKED);
    AnalyticsHandlerHelper::User_Journey_Funel_Game_Type_Enter(GAME_MODE::eRANKED);
}
