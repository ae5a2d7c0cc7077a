#include "CampaignEnergyPopup.h"

#include "CampaignEnergyObject.h"
#include "EnergyRefresh.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/economy/store/CampaignEnergyPopupItem.h"
#include "game/economy/store/IAPManager.h"
#include "game/records/CampaignEnergy.h"
#include "game/shell/WaitTexts.h"

using namespace engine;

REGISTER_COMPONENT(CampaignEnergyPopup)

namespace {

std::vector<JsonMarketData::TabItem> FindOffers() {
    std::vector<JsonMarketData::TabItem> offers;
    const auto& store = IAPManager::Instance;
    if (!store || !store->storeData) return offers;
    for (const auto& tab : store->storeData->data.market_tabs)
        if (tab.name == "KEY_CAMPAIGN_ENERGY") offers.insert(offers.end(), tab.tab_items.begin(), tab.tab_items.end());
    return offers;
}

} // namespace

void CampaignEnergyPopup::OnEnable() {
    CampaignEnergy::OnCampaignEnergyUpdated.Hear(this, &CampaignEnergyPopup::LocaliseText);
    GetObject().Get<EnergyRefresh>()->ForceUpdateEnergy();
    GetMarketDataInfo();
    if (IAPManager::Instance) IAPManager::Instance->GetUserMarketState(IfAlive(this, [this] { GetMarketDataInfo(); }));
    LocaliseText();
    UpdateRemainingTimeDisplay();
    Invoke(&CampaignEnergyPopup::UpdateRemainingTimeDisplay, 1, 1);
    AnalyticsHandlerHelper::Campaign_Energy_Popup(true);
}

void CampaignEnergyPopup::OnDisable() {
    CancelInvoke();
    AnalyticsHandlerHelper::Campaign_Energy_Popup(false);
}

void CampaignEnergyPopup::GetMarketDataInfo() {
    const auto offers = FindOffers();
    while (m_dataHolder->GetChildCount() < offers.size()) GetWorld().Copy(m_dataHolder->GetChild(0), m_dataHolder);
    for (std::size_t i = 0; i < m_dataHolder->GetChildCount(); ++i) {
        Object& offer = m_dataHolder->GetChild(i);
        offer.SetActive(i < offers.size());
        if (i < offers.size()) offer.Get<CampaignEnergyPopupItem>()->SetData(offers[i]);
    }
}

void CampaignEnergyPopup::LocaliseText() {
    static constexpr const char* texts[] = {"Campaign_Energy_Popup_High_Energy", "Campaign_Energy_Popup_Medium_Energy",
                                            "Campaign_Energy_Popup_Low_Energy"};
    m_energyText->SetTerm(texts[GetEnergyBand()]);
}

void CampaignEnergyPopup::UpdateRemainingTimeDisplay() {
    m_timerObject->SetActive(!EnergyRefresh::IsFull());
    m_timerValue->SetText(WriteCountdown(GetObject().Get<EnergyRefresh>()->GetRemaining()));
}
