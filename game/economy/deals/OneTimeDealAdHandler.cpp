#include "OneTimeDealAdHandler.h"

#include "BonusRewardsHandler.h"
#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/SoundController.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/partners/ads/AdsManager.h"
#include "game/records/EndRace.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/LoadingCanvas.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(OneTimeDealAdHandler)

namespace {

constexpr AdPlacements Placement = AdPlacements::Result_Screen;
constexpr double Admire = 1.2; // seconds after the roulette has stopped

void GoToMenus() {
    GameManager::instance->isFromGameOver = true;
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPScreen);
}

} // namespace

void OneTimeDealAdHandler::LeaveResults() {
    const auto& race = GameManager::instance->m_endRace;
    const bool isPaid = race && race->data.xp_won > 0; // not when it was quit, or isn't counted yet
    if (isPaid && AdsManager::IsAdAvailable(Placement))
        SceneController::Instance->ShowScreen(eScreens::OneTimeDealScreen);
    else if (race && race->data.rewards) GoToMenus(); // which show what the race has brought
    else SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPScreen);
}

void OneTimeDealAdHandler::OnEnable() {
    Show(*adScreen);
    rewardVfx->SetActive(false);
    AnalyticsHandlerHelper::Ad_Screen_Details(ToName(Placement), ToName(SceneController::GetCurrentScreen()));
    m_roulette->animationStop.Set(this, [this] { StartRoutine(ShowRewards()); });
}

void OneTimeDealAdHandler::Show(const Object& panel) {
    for (const auto& each : {adScreen, BonusRewardsScreen, rewardScreen}) each->SetActive(each == &panel);
}

void OneTimeDealAdHandler::MissOut() {
    adScreen->SetActive(false); // a quick second press changes nothing
    AnalyticsHandlerHelper::Button_Clicked("Miss out");
    GoToMenus();
}

bool OneTimeDealAdHandler::OnBackKey() {
    if (!adScreen->IsActive()) return false;
    MissOut();
    return true;
}

void OneTimeDealAdHandler::WatchAd() {
    ButtonClicked("K_BUTTON_WATCH_AD");
    AdsManager::ShowRewardedAd(Placement, IfAlive(this, [this] { AskForBonus(); }), ToName(Placement));
}

// If the answer gets lost, another press brings the same bonus, without another video.
void OneTimeDealAdHandler::AskForBonus() {
    using Reply = UnlockManualRaceChestResponseData;
    const auto showWait = [](bool isOn) { LoadingCanvas::ShowLoadingScreen(isOn, LoadingCanvas::Wait::ForServer); };
    const std::function<void(const Reply&)> spin = IfAlive(this, [this](const Reply& reply) { Spin(reply); });
    const std::function<void(int)> offerAgain = IfAlive(this, [this](int code) {
        if (OzyX::ResopnseCode::IsRefusal(code)) return GoToMenus();
        AdsManager::KeepVideo(ToName(Placement), code);
        adScreen->SetActive(true);
    });
    adScreen->SetActive(false); // one video, one request
    showWait(true);
    OzyXManager::instance->GetRaceEndAdRewardAPI(
        [=](const Reply& reply) {
            showWait(false);
            spin(reply);
        },
        [=](int code) {
            showWait(false);
            offerAgain(code);
        });
}

void OneTimeDealAdHandler::Spin(const UnlockManualRaceChestResponseData& reply) {
    if (!reply.data) return GoToMenus();
    m_granted = reply;
    Show(*BonusRewardsScreen);
    tapToStopButton->SetActive(true);
    m_roulette->InitReward(reply.data->lootbox_output);
}

void OneTimeDealAdHandler::TapToStop() {
    tapToStopButton->SetActive(false);
    m_roulette->StopAnim();
}

Routine OneTimeDealAdHandler::ShowRewards() {
    rewardVfx->SetActive(true);
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_uiAudioEvents.Win_Screen);
    co_await Seconds(Admire);
    Show(*rewardScreen);
    rewardItemParent->ShowOneByOne(ListRewards(m_granted.data->lootbox_output));
}

void OneTimeDealAdHandler::Continue() {
    ButtonClicked("Continue");
    GameManager::instance->UpdateLocalData(m_granted.data->user_data, m_granted.other_updates);
    AnalyticsCommonData gain(m_granted.data->lootbox_output);
    AnalyticsHandlerHelper::Ad_Watched(ToName(Placement), true, &gain);
    GoToMenus();
}
