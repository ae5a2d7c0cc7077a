#pragma once
// How much campaign energy is left, when more comes, and the offers of the store.
#include "game/shell/popups/UiPopup.h"

class CampaignEnergyPopup : public UiPopup {
public:
    engine::Ref<engine::Object> m_dataHolder; // its first child is copied for each offer
    engine::Ref<engine::Object> m_timerObject;
    engine::Ref<engine::Label> m_timerValue, m_energyText;
    MORE_FIELDS(UiPopup, m_dataHolder, m_timerObject, m_timerValue, m_energyText)

    void OnEnable() override;
    void OnDisable() override;

private:
    void GetMarketDataInfo();
    void LocaliseText();
    void UpdateRemainingTimeDisplay();
};
