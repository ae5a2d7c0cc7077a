#include "UiCampaignResultRewardsScreen.h"

#include "CampaignResults.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/progression/GameItemCategory.h"
#include "game/records/CampaignProgression.h"
#include "game/records/Liquidate_Item.h"
#include "game/results/RaceResultHeader.h"
#include "game/roster/superstars/UiSuperstarUnLockScreen.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(UiCampaignResultRewardsScreen)

void UiCampaignResultRewardsScreen::OnEnable() {
    constexpr double PauseBeforeNext = 3;
    ShowCampaignResultStage();
    ContinueButton->SetActive(false);
    ShowRewards();
    fillXpBar();
    Invoke(&UiCampaignResultRewardsScreen::CheckForNextScreen, PauseBeforeNext);
    if (SceneController::pPreviousScreen() == eScreens::SuperStarUnlockScreen) return; // already reported
    const auto& reply = GameManager::instance->m_endRaceCampaign;
    AnalyticsCommonData gain(reply && reply->m_data ? reply->m_data->m_rewards : RewardItem());
    AnalyticsHandlerHelper::Race_End_Reward(&gain);
    AnalyticsHandlerHelper::Earn_Inventory_Item("Campaign Race End Reward", &gain);
}

void UiCampaignResultRewardsScreen::OnDisable() { LeaveCampaignResultStage(); }

void UiCampaignResultRewardsScreen::ShowRewards() {
    const auto& reply = GameManager::instance->m_endRaceCampaign;
    if (!reply || !reply->m_data) return;
    RewardType_Text->SetTerm(reply->m_data->m_oneTimeRewards ? "RewardType1Key" : "RewardType2Key");
    RewardItemParent->ShowOneByOne(ListRewards(reply->m_data->m_rewards));
    const GameItemCategory& categories = GameItemCategory::Instance();
    for (const GameItem& item : Items(reply->m_data->m_rewards.inventory))
        if (categories.GetItemCategoryType(item.id) == GameItemCategory::CHARACTER)
            isRewardContainSuperStar = true, m_superstar = item.id;
}

void UiCampaignResultRewardsScreen::fillXpBar() {
    constexpr double Seconds = 0.8, Delay = 0.6;
    const float before = GameManager::instance->previousXPCount;
    const auto now = static_cast<float>(BackendDataManager::GetScores().XP);
    m_header->Show(before);
    m_header->ShowPlace(1);
    Tween::Number(m_header->GetObject(), before, now, Seconds,
                  [header = m_header](float xp) { header->ShowExperience(xp); },
                  {.ease = Ease::OutQuad, .delay = Delay});
}

// Shows a new level before the player can continue.
void UiCampaignResultRewardsScreen::CheckForNextScreen() {
    const auto& reply = GameManager::instance->m_endRaceCampaign;
    const auto goOn = [this] { ContinueButton->SetActive(true); };
    const bool isLevelUp = reply && reply->m_otherUpdates && reply->m_otherUpdates->level_up;
    if (!isLevelUp || !PopupManager::HasPopup(ePopupName::LevelUpPopup)) return goOn();
    PopupManager::Instance->ShowPopup(ePopupName::LevelUpPopup, {}, {}, true, 0, IfAlive(this, [goOn](int) {
                                          PopupManager::Instance->Hide();
                                          goOn();
                                      }));
}

// First presents a superstar that was won, once.
void UiCampaignResultRewardsScreen::OnClick_ContinueButton() {
    ButtonClicked("Continue");
    const bool isTold = SceneController::pPreviousScreen() == eScreens::SuperStarUnlockScreen;
    if (std::exchange(isRewardContainSuperStar, false) && !isTold) TellSuperstar();
    else ReturnToCampaignMap();
}

// A new superstar gets a screen of its own, a duplicate was exchanged for gems. The race's reply tells which: it is
// applied again, as a later one may have replaced its data.
void UiCampaignResultRewardsScreen::TellSuperstar() {
    GameManager& game = *GameManager::instance;
    game.UpdateLocalData({}, game.m_endRaceCampaign->m_otherUpdates);
    const auto twice = game.PeekLiquidateItem();
    if (twice && twice->item_id == m_superstar) {
        PopupManager::Instance->ShowToClose(ePopupName::CharacterUnlockPopup, true);
        return;
    }
    UiSuperstarUnLockScreen::Introduce(m_superstar, SceneController::GetCurrentScreen());
}
