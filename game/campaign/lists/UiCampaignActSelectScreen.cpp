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

void UiCampaignActSelectScreen::ShowActs(const CampaignManager::CampaignRef& campaign) {
    m_items.Clear();
    m_selectedCampaign->SetTerm(campaign->m_name);
    for (ActData& act : campaign->m_acts) m_items.Add(*m_actItem).SetItem(CampaignManager::ActRef(campaign, &act));
}
