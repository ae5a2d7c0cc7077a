#pragma once
// The acts of the chosen campaign.
#include "ActItem.h"
#include "ItemCopies.h"
#include "game/shell/screens/UIScreen.h"

class UiCampaignActSelectScreen : public UIScreen {
public:
    engine::Ref<engine::Object> m_actItem; // hidden, copied for each act
    engine::Ref<engine::Label> m_selectedCampaign;
    MORE_FIELDS(UIScreen, m_actItem, m_selectedCampaign)

    void OnEnable() override;
    void OnDisable() override { m_items.Clear(); }

private:
    void ShowActs(const CampaignManager::CampaignRef& campaign);

    ItemCopies<ActItem> m_items;
};
