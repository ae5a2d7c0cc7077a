#include "UILevelUpPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ChangedStateReply.h"
#include "game/backend/ServerCall.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/economy/RewardRow.h"
#include "game/home/GameConfigHandler.h"
#include "game/race/GamePlayDataManager.h"
#include "game/records/CampaignProgression.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/PopupManager.h"
#include "game/shell/SceneController.h"
#include "game/shell/ScreenController.h"
#include "game/shell/ToastMessage.h"

using namespace engine;

REGISTER_COMPONENT(UILevelUpPopup)

namespace {

// The reply to a campaign race is applied later, by the screen that shows it.
int GetReachedLevel() {
    const auto& race = GameManager::instance->m_endRaceCampaign;
    const bool isCampaign = GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eCAMPAIGN;
    if (isCampaign && race && race->m_data && race->m_data->m_userData && race->m_data->m_userData->updated_score)
        return race->m_data->m_userData->updated_score->LEVEL;
    return BackendDataManager::GetScores().LEVEL;
}

// Some levels open something that has a screen of its own.
eScreens GetNextScreen(int level) {
    const eScreens news = level == 3   ? eScreens::DailyChallengesUnlock
                          : level == 4 ? eScreens::SeasonPassAvailable
                                       : eScreens::RaceResultDetailedViewScreen;
    return ScreenController::HasScreen(news) ? news : eScreens::RaceResultDetailedViewScreen;
}

} // namespace

void UILevelUpPopup::OnEnable() {
    continueClick = false;
    const int level = GetReachedLevel();
    m_levelText->SetText(std::to_string(level));
    const auto& config = GameStart::GameConfigHandler::Instance;
    const RewardItem* reward = config ? config->m_playerLevelData.data.GetRewardItem(level) : nullptr;
    m_rewards->Show(reward ? *reward : RewardItem());
    ClaimLevelUpReward(std::to_string(ServerSidePlayerPref::pInstance().GetInt("m_levelUpMilestone")));
}

// What the reply gives is the player's, also when the popup has been closed meanwhile.
void UILevelUpPopup::ClaimLevelUpReward(const std::string& a_level) {
    auto show = IfAlive(this, [this](const RewardItem& claimed) { m_rewards->Show(claimed); });
    const auto onClaimed = [show](const ChangedStateReply& reply) mutable {
        GameManager::instance->UpdateLocalData(&*reply.data, reply.other_updates ? &*reply.other_updates : nullptr);
        if (reply.data->claimed_reward) show(*reply.data->claimed_reward);
        AnalyticsHandlerHelper::Player_Levelup_Reward(true, true);
    };
    const auto onFailed = [](int code) {
        if (code == OzyX::ResopnseCode::ERR_REWARD_ALREADY_CLAIMED) return;
        if (code == OzyX::ResopnseCode::NO_INTERNET) PopupManager::Instance->ShowNoInternetPopup();
        else ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("LEVEL_REWARD_WAITS"), eToastTypes::WARNING);
    };
    const auto take =
        TakePart<ChangedStateReply>(onClaimed, [](const auto& reply) { return reply.data ? &reply : nullptr; });
    ServerCall{.event = "ClaimLevelUpReward", .attributes = {a_level}, .isQuiet = true}.Send(take, onFailed);
}

void UILevelUpPopup::OnContinueClicked() {
    ButtonClicked("Continue");
    const bool isFirst = !std::exchange(continueClick, true);
    if (isFirst && SceneController::GetCurrentScreen() != eScreens::CampaignResultRewardsScreen)
        SceneController::Instance->ShowScreen(GetNextScreen(BackendDataManager::GetScores().LEVEL));
    ButtonPressInvoke(0);
}
