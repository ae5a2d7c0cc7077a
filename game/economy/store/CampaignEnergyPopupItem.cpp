#include "CampaignEnergyPopupItem.h"

#include "IAPManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/partners/ads/AdsManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/WaitTexts.h"
#include "game/shell/popups/ToastMessage.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(CampaignEnergyPopupItem)

namespace {

constexpr const char* EnergyTab = "8";

const CampaignEnergy& GetEnergy() { return BackendDataManager::instance->playerProfileData.data.energy; }

// Otherwise it fills the energy up.
bool IsFixedAmount(const JsonMarketData::TabItem& slot) {
    const auto& energy = slot.slot_config.items.campaign_energy;
    return energy && energy->ignore_max && !energy->rewards.empty();
}

std::string WriteAmount(const JsonMarketData::TabItem& slot) {
    if (!IsFixedAmount(slot)) return "MAX";
    const auto& items = Items(slot.slot_config.items.campaign_energy->rewards.front().items.energy);
    return items.empty() ? "0" : std::to_string(items.front().units);
}

// For analytics: id and name, and the kind of what is paid for.
std::string Describe(const JsonMarketData::SlotConfig& slot, bool isForAd) {
    const std::string item = slot.id + "|" + LocalizationUtility::GetTermValue(slot.name);
    if (isForAd) return item;
    return item + "|" + LocalizationUtility::GetTermValue(LocalizeKey::STORE_SCREEN_BUTTON_TITLE_CAMPAIGN_ENERGY);
}

} // namespace

void CampaignEnergyPopupItem::SetData(const JsonMarketData::TabItem& slot) {
    m_storeItem = slot;
    m_title->SetTerm(slot.slot_config.name);
    m_countValue->SetText(WriteAmount(slot));
    m_buyValue->SetText(Number(slot.cost_value, "#,##0.##"));
    if (!IsForAd()) return ManageButtonObjects(*m_buyButtonObject);
    UpdateRemainingTimeDisplay();
    CancelInvoke();
    Invoke(&CampaignEnergyPopupItem::UpdateRemainingTimeDisplay, 1, 1);
}

void CampaignEnergyPopupItem::ManageButtonObjects(const Object& shown) {
    for (Object* each : {m_timerObject.Get(), m_adButtonObject.Get(), m_buyButtonObject.Get()})
        each->SetActive(each == &shown);
}

// No advertisement is offered for which the server would not pay yet.
void CampaignEnergyPopupItem::UpdateRemainingTimeDisplay() {
    const TimeSpan pause = IAPManager::Instance->GetWait(m_storeItem.slot_config.id);
    const bool isThere =
        pause <= TimeSpan() && AdsManager::IsAdAvailable(AdPlacements::Free_Energy, m_storeItem.slot_config.id);
    ManageButtonObjects(isThere ? *m_adButtonObject : *m_timerObject);
    m_timerValue->SetText(pause > TimeSpan() ? WriteCountdown(pause) : "...");
}

// Another card may sell the same.
bool CampaignEnergyPopupItem::IsBuying() const {
    return m_isBuying || IAPManager::Instance->IsBuying(m_storeItem.slot_config.id);
}

// A double press would buy twice: no popup comes in between.
void CampaignEnergyPopupItem::OnClick_Buy() {
    if (Input::Get().IsDoublePress()) return;
    const bool isFull = GetEnergy().energy >= GetEnergy().max_energy;
    if (isFull && !(m_isInStore && IsFixedAmount(m_storeItem)))
        return ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("CAMPAIGN_ENERGY_FULL"),
                                         eToastTypes::POSITIVE);
    const int price = static_cast<int>(m_storeItem.cost_value);
    if (BackendDataManager::GetCurrency("GEMS") >= price) return Buy(false);
    GameManager::instance->ShowInsufficientCash(price);
    AnalyticsHandlerHelper::Store_Purchase_Initiate(Describe(m_storeItem.slot_config, false), true, "GEMS", "");
}

void CampaignEnergyPopupItem::OnClick_WatchAd() {
    if (IsBuying()) return;
    AnalyticsHandlerHelper::Store_Purchase_Initiate(Describe(m_storeItem.slot_config, true), false, "Watch_Ad", "");
    AdsManager::ShowRewardedAd(AdPlacements::Free_Energy, IfAlive(this, [this] { Buy(true); }),
                               m_storeItem.slot_config.id);
}

void CampaignEnergyPopupItem::Buy(bool hasWatchedAd) {
    if (IsBuying()) return;
    m_isBuying = true;
    const JsonMarketData::SlotConfig& slot = m_storeItem.slot_config;
    const std::string item = Describe(slot, hasWatchedAd);
    const char* source = hasWatchedAd ? "Watch_Ad" : "GEMS";
    AnalyticsCommonData price;
    price.SetGems(static_cast<int>(m_storeItem.cost_value));
    if (!hasWatchedAd) AnalyticsHandlerHelper::Store_Purchase_Initiate(item, false, source, "", &price);
    // The card may be gone when the answers come: the energy is fetched and told all the same.
    const std::function<void()> update = IfAlive(this, [this] {
        m_isBuying = false;
        if (IsForAd()) UpdateRemainingTimeDisplay();
    });
    IAPManager::Instance->BuyMarketItemApi(
        {EnergyTab, slot.id, item, source, hasWatchedAd},
        [hasWatchedAd, update](const JsonMarketData::VaskMarketItemBuy& bought) {
            OnPurchaseSuccess(hasWatchedAd, bought.data->user_data->updated_energy, update);
        },
        [update](const std::string&) {
            ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("Purchase Failed"), eToastTypes::WARNING);
            update();
        });
}

void CampaignEnergyPopupItem::OnPurchaseSuccess(bool hasWatchedAd, int held, const std::function<void()>& update) {
    const auto onEnergy = [hasWatchedAd, update, before = GetEnergy().energy](const CampaignEnergy& energy) {
        update();
        AnalyticsCommonData gain;
        gain.m_campaignEnergy = energy.energy - before;
        AnalyticsHandlerHelper::Campaign_Energy(false, std::to_string(gain.m_campaignEnergy), &gain);
        if (hasWatchedAd) {
            AnalyticsHandlerHelper::Ad_Watched("Free_Energy", true, &gain);
            IAPManager::Instance->GetUserMarketState(update);
        }
        ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("CAMPAIGN_ENERGY_ADDED"), eToastTypes::POSITIVE);
    };
    // Whoever does not see what was bought would pay for it again.
    const auto onFailed = [held, update](int) {
        CampaignEnergy& energy = BackendDataManager::instance->playerProfileData.data.energy;
        energy.energy = std::max(energy.energy, held);
        CampaignEnergy::OnCampaignEnergyUpdated.Raise();
        update();
    };
    OzyXManager::instance->Campaign_GetEnergy(onEnergy, onFailed);
}
