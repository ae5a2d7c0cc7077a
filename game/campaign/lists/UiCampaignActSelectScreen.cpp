#include "UiCampaignActSelectScreen.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(UiCampaignActSelectScreen)

// The player's progression may come later than the screen, and only then it is known which acts are open.
void UiCampaignActSelectScreen::OnEnable() {
    CampaignManager& campaign = CampaignManager::Instance();
    campaign.OnSelectCampaignDone.Hear(this, &UiCampaignActSelectScreen::ShowActs);
    if (campaign.m_selectedCampaign) ShowActs(campaign.m_selectedCampaign);
}

// Items that exist are kept: one may have been tapped, and waits for its chapters.
void UiCampaignActSelectScreen::ShowActs(const CampaignManager::CampaignRef& campaign) {
    m_selectedCampaign->SetTerm(campaign->m_name);
    const auto& items = m_items.GetAll();
    for (std::size_t i = 0; ActData & act : campaign->m_acts) {
        ActItem& item = i < items.size() ? *items[i] : m_items.Add(*m_actItem);
        item.SetItem(CampaignManager::ActRef(campaign, &act));
        ++i;
    }
}
