// Purchases with money: from the shop's sheet to what the server gives for them, once.
#include "IAPManager.h"

#include "engine/core/Json.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ErrorHandler.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/EventRequest.h"
#include "game/backend/ozyx/ReceiptBody.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/UserData.h"
#include "game/content/StaticFiles.h"
#include "game/records/PublicId.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/PlayerPrefsPlus.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;
using namespace JsonMarketData;
namespace code = OzyX::ResopnseCode;

namespace {

constexpr double ShortestPause = 1, LongestPause = 60; // seconds
constexpr const char* SeasonPass = "BuySeasonPass";

// One of the three marks is enough. IsOnItsWay uses this to refuse a second payment while the
// first is undelivered; a slot without a mark can be bought again at once, and both orders then
// wait in m_paid.
bool IsSoldOnce(const MarketTab& tab, const TabItem& slot) {
    return tab.name == "KEY_PRE_REGISTER" || ParseInt(slot.starter_pack_days) > 0 || slot.restrict_for_min > 0;
}

// FindGrant looks only at slots in these tabs. A product sold in a tab that is not listed here
// finds no market slot, and unless it is a recommended pack or the season pass, FinishPurchases
// drops it for this run.
bool IsSoldForMoney(const MarketTab& tab) {
    return tab.name == "KEY_STASH_PACK" || tab.name == "KEY_COMBO_PACK" || tab.name == "KEY_PRE_REGISTER";
}

// Would the server refuse again? The shop keeps the purchase, and with it the player's right to the money.
bool IsFinal(int code) {
    // The range includes both ends and follows the numbers of the codes, so a code added between
    // them counts as final too. ERR_DUPLICATE_ORDER never gets this far: TakeGrant treats it as
    // given.
    return code == code::ERR_GOOGLE_RECEIPT_FAILED || code == code::ERR_GOOGLE_CONFIG ||
           code == code::ERR_PURCHASE_COUNT ||
           (code >= code::ERR_INVALID_MARKET_ID && code <= code::ERR_BUY_TIMER_RUNNING);
}

void Say(const char* term, eToastTypes type) {
    ToastMessage::ShowMessage(LocalizationUtility::GetTermValue(term), type);
}

} // namespace

void IAPManager::Purchase(const std::string& productId, std::function<void(const PurchaseResult&)> onPurchaseResult) {
    if (IsOnItsWay(productId)) {
        Say("SHOP_LATER", eToastTypes::WARNING);
        if (onPurchaseResult) onPurchaseResult({});
        return;
    }
    // Set before the price is checked, because OnPurchaseFailed answers through AnswerPurchase,
    // which compares with m_productId. An empty price also stands for a shop that is not open, so
    // m_shop is not null further down.
    m_productId = productId;
    mOnPurchaseResult = std::move(onPurchaseResult);
    if (GetPrice(productId).empty()) return OnPurchaseFailed(productId, PurchaseFailure::Unavailable);
    AnalyticsHandlerHelper::IAP_Purchase_Initiate(productId);
    // The selected superstar goes along as the note and comes back in ShopPurchase::note, so
    // FindGrant gives a pack to the one selected now, even if the player has changed the selection
    // since.
    m_shop->Purchase(productId, PublicId(OzyX::UserData::UserId()), GameManager::instance->currentSelectedCharId);
}

// Sold once only, and paid already? A second one would cost money and bring nothing.
bool IAPManager::IsOnItsWay(const std::string& productId) const {
    if (std::ranges::find(m_paid, productId, &ShopPurchase::productId) == m_paid.end()) return false;
    for (const MarketTab& tab : storeData->data.market_tabs)
        for (const TabItem& slot : tab.tab_items)
            if (slot.package_ids.android == productId) return IsSoldOnce(tab, slot);
    const auto& season = BackendDataManager::instance->seasonStaticData;
    return season && season->data.package_ids.android == productId;
}

// Is it the platform's gift for signing up before the game was out?
bool IAPManager::IsPreRegistration(const std::string& productId) const {
    const MarketTab* tab = FindTab("KEY_PRE_REGISTER");
    return tab && std::ranges::any_of(tab->tab_items,
                                      [&](const TabItem& slot) { return slot.package_ids.android == productId; });
}

std::string IAPManager::GetPrice(const std::string& productID) const {
    return m_shop ? m_shop->GetPrice(productID) : "";
}

void IAPManager::ProcessPurchase(const ShopPurchase& purchase) {
    if (purchase.buyer != PublicId(OzyX::UserData::UserId())) return; // the shop keeps it for the one who paid
    // GiveEarlyBird reads this flag, so the gift is not created a second time.
    if (IsPreRegistration(purchase.productId)) PlayerPrefsPlus::SetBool("IsPreRegisteredUser", true);
    // Added before the callback runs, so that IsFinishing and IsOnItsWay already count it there.
    // It goes to the end because the front may be the one the server is being asked for.
    m_paid.push_back(purchase);
    if (!purchase.isOld) {
        const PurchaseResult result{true, purchase};
        AnswerPurchase(purchase.productId, result);
        AnalyticsHandlerHelper::IAP_Purchase_Complete(result);
    }
    m_pause = ShortestPause;
    FinishPurchases();
}

void IAPManager::OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) {
    if (reason != PurchaseFailure::Cancelled)
        Say(reason == PurchaseFailure::Declined ? "SHOP_DECLINED" : "SHOP_UNAVAILABLE", eToastTypes::WARNING);
    AnswerPurchase(productId, {});
}

// Calls back once, and only for the product under way: nobody waits for purchases of an earlier run.
void IAPManager::AnswerPurchase(const std::string& productId, const PurchaseResult& result) {
    if (productId != m_productId) return;
    // Both members are emptied before the call, so the callback can start another Purchase without
    // having its product and callback wiped afterwards.
    m_productId.clear();
    if (const auto tell = std::exchange(mOnPurchaseResult, nullptr)) tell(result);
}

std::optional<IAPManager::Grant> IAPManager::FindGrant(const ShopPurchase& purchase) const {
    const auto isIt = [&](const PackageIds& ids) { return ids.android == purchase.productId; };
    std::optional<Grant> found; // of slots that share a product the last one counts
    for (const MarketTab& tab : storeData->data.market_tabs)
        for (const TabItem& slot : tab.tab_items)
            if (IsSoldForMoney(tab) && isIt(slot.package_ids))
                found = {"BuyMarketItem", {storeData->data.market_id, std::to_string(tab.tab_id), slot.slot_config.id}};
    if (found) return found;
    const RecommendedPackData& packs = StaticFiles::Instance->m_recommendedPackdata.data;
    for (const auto* list : {&packs.m_enhancer, &packs.m_upgradeMetal, &packs.m_trainingCard})
        for (const RecommendedPackDataDetails& pack : *list)
            if (isIt(pack.package_ids)) return Grant{"BuyRecommendedPack", {pack.id, purchase.note}};
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (season && isIt(season->data.package_ids)) return Grant{SeasonPass, {season->data.id}};
    return {};
}

// Asks for one after the other until all are given.
void IAPManager::FinishPurchases() {
    CancelInvoke(&IAPManager::FinishPurchases);
    if (m_paid.empty()) return;
    // Set before the checks below, so that an early return is tried again after m_pause: during a
    // request, in a race, or with a gift away from the home screen. The CancelInvoke above keeps
    // it to one timer.
    Invoke(&IAPManager::FinishPurchases, m_pause);
    // While a request is out, the front must stay the purchase it was sent for, since TakeGrant
    // and PutOff erase m_paid.begin(). This return therefore has to come before the sorting.
    if (m_isAsking) return;
    // The early bird's gift waits for the home screen, and nothing that was paid waits for the gift.
    std::stable_partition(m_paid.begin(), m_paid.end(),
                          [this](const ShopPurchase& paid) { return !IsPreRegistration(paid.productId); });
    // A copy, as m_paid may grow while the request is out. After the partition a gift is at the
    // front only if nothing else is left.
    const ShopPurchase purchase = m_paid.front();
    const eScreens screen = SceneController::GetCurrentScreen();
    if (screen == eScreens::GamePlayScreen || !GameManager::IsReadyForLateReply() ||
        (IsPreRegistration(purchase.productId) && screen != eScreens::HomeScreen))
        return;
    const auto grant = FindGrant(purchase);
    const auto body = OzyX::WriteReceiptBody(purchase.receipt);
    if (!grant || !body) { // of a product that is gone: the shop has it still, should the product come back
        m_paid.erase(m_paid.begin());
        return;
    }
    m_isAsking = true;
    OzyX::EventRequest request;
    request.SetEventKey(grant->event).SetEventAttributes(grant->attributes).SetEventBodyJSON(*body);
    if (grant->event == "BuyMarketItem") request.SetEventQueryParams({{"watched-ad", false}, {"use-gems", false}});
    request.Execute(IfAlive(this,
                            [this, purchase, grant = *grant](const OzyX::Response& reply) {
                                // Cleared first, as TakeGrant calls FinishPurchases, which would
                                // otherwise stop at m_isAsking.
                                m_isAsking = false;
                                TakeGrant(purchase, grant, reply);
                            }),
                    0);
}

void IAPManager::TakeGrant(const ShopPurchase& purchase, const Grant& grant, const OzyX::Response& reply) {
    const int status = reply.status.code;
    const bool isUsed = status == code::ERR_DUPLICATE_ORDER; // an answer got lost: the refusal repeats it
    const auto bought = FromJson<VaskMarketItemBuy>(isUsed ? reply.status.extra_data : reply.JsonData);
    const auto season = FromJson<FetchUsersSeasonProgression>(reply.JsonData);
    const bool hasBrought = bought && bought->data && bought->data->user_data;
    const bool isPass = grant.event == SeasonPass && season && !season->data.milestone_details.milestones.empty();
    // A success that brings neither user data nor milestones is put off like a failure. A used
    // order passes even with nothing readable in it, as asking again would only be refused again.
    if (!isUsed && (status != code::SUCCESS || !(hasBrought || isPass))) return PutOff(grant, reply.status);

    m_shop->Confirm(purchase.orderId);
    // The parameter purchase is the copy held by the reply's callback, so it outlives its entry in
    // m_paid.
    m_paid.erase(m_paid.begin());
    m_pause = ShortestPause;
    // The gift costs 0 and makes nobody a paid user.
    if (purchase.price > 0) BackendDataManager::instance->playerProfileData.data.is_paid_user = true;
    if (hasBrought) {
        GameManager::instance->UpdateLocalData(bought->data->user_data, bought->other_updates);
        const bool isPreRegistration = IsPreRegistration(purchase.productId);
        if (isPreRegistration) AnalyticsHandlerHelper::Campaign_FTUE("Earn_Preregistretion_Reward");
        const char* title = isPreRegistration ? "prereg_reward_title" : "Key_Generic_Reward_Resource_Title";
        ShowRewardPopup(*bought, LocalizationUtility::GetTermValue(title),
                        LocalizationUtility::GetTermValue("Key_Generic_Reward_Resource_Body"),
                        isPreRegistration ? "Pre-registration" : "Store");
        AnalyticsCommonData gain(bought->data->slot_output);
        AnalyticsHandlerHelper::Earn_Inventory_Item("Store", &gain);
    } else if (grant.event == SeasonPass) {
        // Chosen by the event and not by isPass, so that a used order, whose answer may have no
        // milestones, still switches the pass on.
        BackendDataManager::instance->playerProfileData.data.has_season_pass = true;
        OzyXManager::instance->FetchUsersSeasonProgression(grant.attributes[0]);
        const eScreens screen = SceneController::GetCurrentScreen(); // those that sell it tell of it themselves
        if (screen != eScreens::SeasonPassPuchaseScreen && screen != eScreens::BattlePassRewardsScreen)
            Say("KEY_BATTLEPASS_PURCHASE_SUCCESSFUL_POPUP_TITLE", eToastTypes::POSITIVE);
    }
    OnPurchaseGranted.Raise(purchase.productId);
    FinishPurchases();
}

void IAPManager::PutOff(const Grant& grant, const OzyX::Status& status) {
    if (IsFinal(status.code)) {
        // Taken off the list but not confirmed, so the shop hands it over again at the next start.
        // The running timer sees to the next purchase.
        m_paid.erase(m_paid.begin());
        m_pause = ShortestPause;
        return ErrorHandler::HandleError(status, grant.event, ToName(SceneController::GetCurrentScreen()));
    }
    // Told once per series: only the first failure finds the pause still at 1.
    if (m_pause == ShortestPause) Say("SHOP_LATER", eToastTypes::WARNING);
    // Failures double the pause: 1, 2, 4, 8, 16, 32, then 60 instead of 64. The timer already
    // running keeps its delay, so with quick refusals the tries come 1, 2 and 4 seconds apart, not
    // 2, 4 and 8.
    m_pause = std::min(2 * m_pause, LongestPause);
}
