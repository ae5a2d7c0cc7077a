#include "CampaignEnergyObject.h"

#include "EnergyRefresh.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/campaign/CampaignManager.h"
#include "game/progression/SuperstarRest.h"
#include "game/shell/popups/PopupManager.h"

using namespace engine;

REGISTER_COMPONENT(CampaignEnergyObject)

int GetEnergyBand() {
    constexpr float Plenty = 0.66f, Some = 0.33f;
    const float part = static_cast<float>(CampaignManager::CampaignEnergy()) /
                       static_cast<float>(CampaignManager::CampaignEnergy_max());
    return part > Plenty ? 0 : part > Some ? 1 : 2;
}

// Also heard on screens that don't show it.
void CampaignEnergyObject::OnCreate() { SuperstarRest::OnEnergyGrown.Add(this, &CampaignEnergyObject::ReportRefill); }

void CampaignEnergyObject::OnEnable() {
    CampaignEnergy::OnCampaignEnergyUpdated.Hear(this, &CampaignEnergyObject::UpdateDisplay);
    GetObject().Get<EnergyRefresh>()->OnRefreshed.Hear(this, &CampaignEnergyObject::ReportRefill);
    UpdateDisplay();
}

void CampaignEnergyObject::UpdateDisplay() {
    m_currentEnergy->SetText(std::to_string(CampaignManager::CampaignEnergy()));
    m_maxEnergy->SetText("/" + std::to_string(CampaignManager::CampaignEnergy_max()));
    m_currentEnergy->m_colour = m_colorsForValues.at(static_cast<std::size_t>(GetEnergyBand()));
}

void CampaignEnergyObject::ReportRefill(int before) {
    AnalyticsCommonData gain;
    gain.m_campaignEnergy = CampaignManager::CampaignEnergy() - before;
    AnalyticsHandlerHelper::Campaign_Energy(true, std::to_string(before), &gain);
}

void CampaignEnergyObject::OnClick_GetMoreEnergy() {
    PopupManager::Instance->ShowToClose(ePopupName::CampaignEnergyPopup, true);
}
