#pragma once
// Shows what a superstar that the player had already was turned into, or packs that found no room.
#include "game/shell/popups/UiPopup.h"

class LiquidatePopup : public UiPopup {
public:
    engine::Ref<engine::Object> m_rewardItemsReference;
    engine::Ref<engine::Label> m_rewardValue;
    MORE_FIELDS(UiPopup, m_rewardItemsReference, m_rewardValue)
    MORE_HANDLERS(UiPopup, OnCliclck_Continue)

    static void ShowNext(); // if there is any; a superstar's card comes first
    void OnCliclck_Continue();
    void OnEnable() override;
};
