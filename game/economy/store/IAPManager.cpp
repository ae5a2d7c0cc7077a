#include "IAPManager.h"

#include "LocalShop.h"
#include "engine/core/TemplateFile.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ChangedStateReply.h"
#include "game/backend/ErrorHandler.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/EventRequest.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/backend/ozyx/PublicEventRequest.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/UserData.h"
#include "game/content/StaticFiles.h"
#include "game/economy/GenericRewardPopup.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/progression/StaminaDataManager.h"
#include "game/records/PublicId.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/settings/UserReset.h"

#include <algorithm>

using namespace engine;
using namespace JsonMarketData;

namespace {

// A surplus superstar or stamina pack that the player got something else for.
bool HasLiquidated(const VaskMarketItemBuy& bought, const std::string& category) {
    if (!bought.other_updates || !bought.other_updates->liquidate) return false;
    return std::ranges::any_of(*bought.other_updates->liquidate, [&](const Liquidate_Item& item) {
        return GameItemCategory::Instance().GetItemCategoryType(item.item_id) == category;
    });
}

void ReportBuy(const IAPManager::MarketPurchase& purchase, const VaskMarketItemBuy& bought) {
    AnalyticsCommonData drawn(bought.data->slot_output), gain = IAPManager::GetGain(bought);
    AnalyticsHandlerHelper::Earn_Inventory_Item("Store", &drawn);
    AnalyticsHandlerHelper::Store_Purchase_Complete(true, purchase.tabId == "1", purchase.itemInfo, purchase.costType,
                                                    IAPManager::GetItemIdAndItemQuantity(bought.data->slot_output),
                                                    &bought, HasLiquidated(bought, GameItemCategory::CHARACTER),
                                                    HasLiquidated(bought, GameItemCategory::STAMINA_PACK), &gain);
}

} // namespace

REGISTER_COMPONENT(IAPManager)

void IAPManager::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    OzyXManager::OnStaticDataDownloaded.Add(this, &IAPManager::LoadMarket);
    UserReset::OnAsked.Add(this, [this](bool& mayReset) { mayReset &= !IsFinishing(); });
}

void IAPManager::LoadMarket() {
    const auto take = [this](const OzyX::Response& reply) {
        if (reply.status.code == OzyX::ResopnseCode::SUCCESS) storeData = FromJson<VaskMarketConfig>(reply.JsonData);
        if (storeData && !m_shop) StartRoutine(OpenShop());
    };
    OzyX::PublicEventRequest()
        .SetURL(OzyX::OzyXSetting::ContentUrl() + StaticFiles::Instance->m_marketFile)
        .Execute(IfAlive(this, take), 0);
}

// The market may come before the login, and the shop asks who the player is.
Routine IAPManager::OpenShop() {
    co_await Until([] { return !OzyX::UserData::AuthKey().empty(); });
    if (m_shop) co_return;
    m_shop = std::make_unique<LocalShop>();
    m_shop->Open(*this, PublicId(OzyX::UserData::UserId()));
    if (GameManager::instance) GameManager::instance->m_isShopOpen = true;
}

const MarketTab* IAPManager::FindTab(std::string_view name) const {
    if (!storeData) return nullptr;
    const auto& tabs = storeData->data.market_tabs;
    const auto found = std::ranges::find(tabs, name, &MarketTab::name);
    return found == tabs.end() ? nullptr : &*found;
}

void IAPManager::BuyMarketItemApi(const MarketPurchase& purchase,
                                  std::function<void(const VaskMarketItemBuy&)> SuccessAction,
                                  std::function<void(const std::string&)> FailAction) {
    const auto take = [this, purchase, SuccessAction, FailAction](const OzyX::Response& reply) {
        m_buying.erase(purchase.slotId);
        const int code = reply.status.code;
        const auto bought =
            code == OzyX::ResopnseCode::SUCCESS ? FromJson<VaskMarketItemBuy>(reply.JsonData) : std::nullopt;
        const bool isSuccess = bought && bought->data && bought->data->user_data;
        if (isSuccess) {
            m_openBuys.Settle(purchase.slotId);
            GameManager::instance->UpdateLocalData(bought->data->user_data, bought->other_updates);
            if (SuccessAction) SuccessAction(*bought);
            ReportBuy(purchase, *bought);
        } else {
            m_openBuys.Fail(purchase.slotId, code);
            ApplyWalletOfRefusal(reply.status);
            if (purchase.hasWatchedAd) AdsManager::KeepVideo(purchase.slotId, code);
            if (code == OzyX::ResopnseCode::NO_INTERNET) PopupManager::Instance->ShowNoInternetPopup();
            else if (!FailAction)
                ErrorHandler::HandleError(reply.status, "BuyMarketItem", ToName(SceneController::GetCurrentScreen()));
            if (FailAction) FailAction(std::to_string(code) + " - " + reply.status.message);
            if (code != OzyX::ResopnseCode::SUCCESS)
                AnalyticsHandlerHelper::Store_Purchase_Complete(false, false, purchase.itemInfo, purchase.costType, "",
                                                                nullptr, false, false);
        }
    };
    m_buying.insert(purchase.slotId);
    OzyX::EventRequest()
        .SetEventKey("BuyMarketItem")
        .SetEventAttributes({storeData ? storeData->data.market_id : "", purchase.tabId, purchase.slotId})
        .SetEventQueryParams({{"watched-ad", purchase.hasWatchedAd},
                              {"use-gems", false},
                              {"call-id", m_openBuys.GetId(purchase.slotId)}})
        .SetEventBodyJSON("{}")
        .Execute(IfAlive(this, take), 0);
}

void IAPManager::ShowRewardPopup(const VaskMarketItemBuy& data, const std::string& title, const std::string& body,
                                 const std::string& superstarUnlockSource) {
    if (SceneController::GetCurrentScreen() == eScreens::GamePlayScreen) return; // it would cover the race
    auto* popup = dynamic_cast<GenericRewardPopup*>(PopupManager::Instance->ShowPopup(
        ePopupName::GenericRewardPopup, title, body, true, 0, [](int) { PopupManager::Instance->Hide(); }));
    if (popup) popup->ParseAndShowRewardItem(data.data->slot_output, superstarUnlockSource);
}

AnalyticsCommonData IAPManager::GetGain(const VaskMarketItemBuy& bought) {
    AnalyticsCommonData gain;
    if (bought.other_updates && bought.other_updates->liquidate)
        for (const Liquidate_Item& item : *bought.other_updates->liquidate) gain.SetGenericItems(item.liquidated_to);
    gain.SetGenericItems(bought.data->slot_output);
    return gain;
}

std::string IAPManager::GetItemIdAndItemQuantity(const RewardItem& slot_output) {
    std::string text;
    if (slot_output.currency) {
        for (const GameItem& item : *slot_output.currency) text += item.id + "|" + std::to_string(item.units) + "||";
        return text;
    }
    for (const GameItem& item : ::Items(slot_output.inventory)) {
        const std::string category = GameItemCategory::Instance().GetItemCategoryType(item.id);
        std::string told;
        if (category == GameItemCategory::CHARACTER) {
            if (const auto star = CharacterManager::Instance().GetMySuperStar(item.id))
                told =
                    star->m_item_code + "|" + std::to_string(star->m_starLevel) + "|" + std::to_string(star->m_stamina);
        } else if (category == GameItemCategory::STAMINA_PACK) {
            if (const auto* pack = StaminaDataManager::Instance().GetStaminaData_ById(item.id))
                told = pack->m_item_code + "|" + std::to_string(item.units);
        }
        if (!told.empty()) text += (text.empty() ? "" : "#") + told;
    }
    return text;
}

void IAPManager::GetUserMarketState(std::function<void()> onSuccess) {
    const auto take = [this, onSuccess = std::move(onSuccess)](const OzyX::Response& reply) {
        if (reply.status.code == OzyX::ResopnseCode::NO_INTERNET)
            ErrorHandler::HandleError(reply.status, "GetUserMarketState", ToName(SceneController::GetCurrentScreen()));
        const auto state = reply.status.code == OzyX::ResopnseCode::SUCCESS
                               ? FromJson<VaskUserMarketState>(reply.JsonData)
                               : std::nullopt;
        if (!state || !state->data) return;
        if (!m_storeStateData || state->data->current_time >= m_storeStateData->current_time) { // else it was overtaken
            m_storeStateData = state->data;
            OzyX::GameData::Instance().SetServerTime(state->data->current_time);
        }
        if (onSuccess) onSuccess();
    };
    OzyX::EventRequest().SetEventKey("GetUserMarketState").Execute(IfAlive(this, take), 0);
}

const LockedSlot* IAPManager::GetLockedItem(const std::string& slotId) const {
    if (!m_storeStateData) return nullptr;
    const auto& locked = m_storeStateData->locked_slots;
    const auto found = std::ranges::find(locked, slotId, &LockedSlot::slot_id);
    return found == locked.end() ? nullptr : &*found;
}

TimeSpan IAPManager::GetWait(const std::string& slotId) const {
    const LockedSlot* locked = GetLockedItem(slotId);
    return locked ? locked->next_unlock - OzyX::GameData::ServerNow() : TimeSpan();
}

int IAPManager::GetUserDay() const { return m_storeStateData ? ParseInt(m_storeStateData->user_day) : 0; }

bool IAPManager::HasFreeSlot() const {
    const MarketTab* daily = FindTab("KEY_DAILY_STORE");
    return daily && m_storeStateData && std::ranges::any_of(daily->tab_items, [this](const TabItem& slot) {
               return slot.cost_type == "FREE" && GetWait(slot.slot_config.id) <= TimeSpan();
           });
}
