#pragma once
// Shows what a superstar that the player had already was turned into.
#include "game/shell/popups/UiPopup.h"

class LiquidatePopup : public UiPopup {
public:
    engine::Ref<engine::Object> m_rewardItemsReference;
    engine::Ref<engine::Label> m_rewardValue;
    MORE_FIELDS(UiPopup, m_rewardItemsReference, m_rewardValue)
    MORE_HANDLERS(UiPopup, OnCliclck_Continue)

    void OnCliclck_Continue(); // to the next one, if there is any
    void OnEnable() override;
};
