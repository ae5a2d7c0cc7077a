#pragma once
// Shows a pack of the store: by turns the starter pack, as long as it is on offer, and a special one.
#include "game/records/MarketData.h"
#include "game/shell/popups/UiPopup.h"

class RewardRow;

class StarterPackPopup : public UiPopup {
public:
    engine::Ref<engine::Label> m_price, m_limitedOfferText;
    engine::Ref<engine::Object> m_timer; // of the starter pack
    engine::Ref<RewardRow> m_content;
    MORE_FIELDS(UiPopup, m_price, m_limitedOfferText, m_timer, m_content)
    MORE_HANDLERS(UiPopup, OnCloseButtonClick, OnClickBuyButton)

    static bool HasPack();
    void OnCloseButtonClick(int index);
    void OnClickBuyButton(); // to the store, where it is bought

    void OnEnable() override;
    void OnDisable() override { CancelInvoke(); }

private:
    void Show(const JsonMarketData::TabItem& pack);
    void TimeCalculation();

    engine::DateTime m_packEndTime;
};
