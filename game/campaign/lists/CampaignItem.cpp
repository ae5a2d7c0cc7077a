#include "CampaignItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/FirstSteps.h"
#include "game/backend/BackendDataManager.h"
#include "game/campaign/EligibilityData.h"
#include "game/campaign/map/SightPicture.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/screens/ScreenController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(CampaignItem)

void CampaignItem::SetItem(CampaignManager::CampaignRef campaign) {
    m_campaignData = std::move(campaign);
    GetObject().m_name = m_campaignData->m_campaign_id;
    SetProgression();
    ShowCondition();
    m_campaignHeader->SetTerm(m_campaignData->m_name);
    m_description->SetTerm(m_campaignData->m_description);
    m_itemImage->m_isGrey = m_isLocked;
    ShowSight(*m_itemImage, m_campaignData->m_img_url);
}

// Open to players with a superstar that meets its conditions. A campaign without conditions stays locked.
void CampaignItem::SetProgression() {
    EligibilityData eligibility;
    eligibility.BuildElegibility(m_campaignData->m_entry_condition);
    eligibility.ValidateEligibility();
    m_isComingSoon = m_campaignData->m_acts.empty();
    m_isLocked = m_isComingSoon || eligibility.GetEligibleSuperStars().empty();
    m_lockObject->SetActive(m_isLocked && !m_isComingSoon);
    m_comingSoonObject->SetActive(m_isComingSoon);
}

void CampaignItem::ShowCondition() {
    const auto& conditions = m_campaignData->m_entry_condition;
    const auto level = std::ranges::find(conditions, ToName(eEligibility::player_level), &EligibilityItem::m_condition);
    const bool isTold =
        m_isLocked && level != conditions.end() && BackendDataManager::GetScores().LEVEL < ParseInt(level->m_value);
    m_campaignConditionDesion_text->SetText(isTold ? LocalizationUtility::GetTermValue("KeyUnlockAtLevel") : "");
    m_campaignConditionValue_text->SetText(isTold ? level->m_value : "");
}

void CampaignItem::OnClick_CampaignItem() {
    if (m_isLocked)
        return ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("LOC_CAMPAIGN_LOCK"), eToastTypes::WARNING);
    CampaignManager::Instance().OnSelectCampaign.Raise(m_campaignData);
    ScreenController::Instance->ShowScreen(eScreens::CampaignActSelectScreen);
    ReportFirstStep("Click_Underground_Racing", "isFTUE_EVENT_Click_Underground_Racing_Fired");
}
