#include "UISeasonPassPurchseScreen.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/economy/store/IAPManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/GenericPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/ScreenController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UISeasonPassPurchseScreen)

namespace {

std::vector<ShownReward> AddUp(const std::vector<Milestone>& tiers) {
    std::vector<ShownReward> sum;
    for (const Milestone& tier : tiers)
        for (const ShownReward& each : ListRewards(tier.season_pass_reward.reward_items)) {
            const auto same = std::ranges::find(sum, each.id, &ShownReward::id);
            if (same == sum.end()) sum.push_back(each);
            else same->units += each.units;
        }
    return sum;
}

void Tell(const std::string& outcome, std::function<void()> then = {}) {
    const auto say = [&](const char* part) {
        return LocalizationUtility::GetTermValue("KEY_BATTLEPASS_PURCHASE_" + outcome + "_POPUP_" + part);
    };
    PopupManager::Instance->ShowPopup(ePopupName::GenericPopup, say("TITLE"), say("BODY"), true, 0,
                                      [then = std::move(then)](int) {
                                          PopupManager::Instance->Hide();
                                          if (then) then();
                                      });
}

} // namespace

void UISeasonPassPurchseScreen::OnEnable() {
    IAPManager::OnPurchaseGranted.Hear(this, &UISeasonPassPurchseScreen::OnGranted);
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this,
                                                                                &UISeasonPassPurchseScreen::ShowPrice);
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (season) OzyXManager::instance->FetchUsersSeasonProgression(season->data.id);
    productId = season ? season->data.package_ids.android : "";
    if (m_rewards && season) m_rewards->Show(AddUp(season->data.milestones));
    ShowPrice();
}

// Nobody may pay again while a paid pass is still on its way.
void UISeasonPassPurchseScreen::ShowPrice() {
    const bool hasPass = BackendDataManager::instance->playerProfileData.data.has_season_pass;
    const std::string price = IAPManager::Instance->GetPrice(productId);
    if (hasPass) m_price->SetTerm("SEASON_PASS_ACTIVE");
    else m_price->SetText(price);
    m_getSeasonPassPurchse->SetInteractable(!hasPass && !price.empty() && !IAPManager::Instance->IsFinishing());
}

void UISeasonPassPurchseScreen::GetSeasonPass() {
    AnalyticsHandlerHelper::Button_Clicked("GetSeasonPass");
    m_getSeasonPassPurchse->SetInteractable(false);
    IAPManager::Instance->Purchase(productId,
                                   IfAlive(this, [this](const PurchaseResult& result) { OnPurchaseResult(result); }));
}

// A success is told in OnGranted, once the server has given the pass.
void UISeasonPassPurchseScreen::OnPurchaseResult(const PurchaseResult& result) {
    AnalyticsHandlerHelper::Seasonpass_Purchase(result.IsSuccess, productId, nullptr);
    if (result.IsSuccess) return;
    ShowPrice();
    Tell("UNSUCCESSFUL");
}

void UISeasonPassPurchseScreen::OnGranted(const std::string& product) {
    ShowPrice();
    if (product == productId) Tell("SUCCESSFUL", [next = m_next] { ScreenController::Instance->ShowScreen(next); });
}

void UISeasonPassPurchseScreen::OnClickTierRewards() {
    AnalyticsHandlerHelper::Button_Clicked("Tier Rewards");
    ScreenController::Instance->ShowScreen(eScreens::BattlePassRewardsScreen);
}
