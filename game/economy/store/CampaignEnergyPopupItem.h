#pragma once
// One offer of campaign energy: for gems, or for an advertisement. "Prefabs/EnergyOffer" in a layout.
#include "engine/core/Component.h"
#include "game/records/MarketData.h"

namespace engine {
class Label;
}

class CampaignEnergyPopupItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_title, m_countValue, m_buyValue, m_timerValue;
    engine::Ref<engine::Object> m_timerObject, m_adButtonObject, m_buyButtonObject; // one of them is shown
    bool m_isInStore = false; // where a fixed amount is also sold to whoever has enough now
    FIELDS(m_title, m_countValue, m_buyValue, m_timerValue, m_timerObject, m_adButtonObject, m_buyButtonObject,
           m_isInStore)
    HANDLERS(OnClick_Buy, OnClick_WatchAd)

    void SetData(const JsonMarketData::TabItem& slot);
    void OnClick_Buy();
    void OnClick_WatchAd();

    void OnDisable() override { CancelInvoke(); }

private:
    bool IsForAd() const { return m_storeItem.cost_type == "AD"; }
    bool IsBuying() const;
    void ManageButtonObjects(const engine::Object& shown);
    void UpdateRemainingTimeDisplay();
    void Buy(bool hasWatchedAd);
    static void OnPurchaseSuccess(bool hasWatchedAd, int held, const std::function<void()>& update);

    JsonMarketData::TabItem m_storeItem;
    bool m_isBuying = false; // until the energy has come
};
