#pragma once
// The campaigns to choose from.
#include "CampaignItem.h"
#include "ItemCopies.h"
#include "game/shell/screens/UIScreen.h"

class UiCampaignSelectScreen : public UIScreen {
public:
    engine::Ref<engine::Object> m_campaignItem; // hidden, copied for each campaign
    MORE_FIELDS(UIScreen, m_campaignItem)

    void OnEnable() override;
    void OnDisable() override { m_items.Clear(); }

private:
    ItemCopies<CampaignItem> m_items;
};
