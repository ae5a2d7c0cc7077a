#include "ActItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/analytics/FirstSteps.h"
#include "game/campaign/map/SightPicture.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(ActItem)

void ActItem::SetItem(CampaignManager::ActRef act) {
    static constexpr const char* texts[] = {"", "CAMPAIGN_ENTER", "CAMPAIGN_CONTINUE", "CAMPAIGN_REPLAY"};
    m_actData = std::move(act);
    GetObject().m_name = m_actData->m_act_id;
    const Way way = FindWay();
    const bool isComingSoon = m_actData->m_chapters.empty();
    m_label->SetTerm(m_actData->m_act_name);
    m_powerRating->SetText(LocalizationUtility::GetTermValue(m_actData->m_act_desc));
    m_buttonText->SetTerm(texts[static_cast<int>(way)]);
    m_buttonObject->SetActive(way != Way::None);
    m_LockedObject->SetActive(way == Way::None && !isComingSoon);
    m_comingSoonObject->SetActive(isComingSoon);
    m_badgeObject->SetActive(way == Way::Enter);
    m_itemImage->m_isGrey = way == Way::None;
    ShowSight(*m_itemImage, m_actData->m_act_img);
}

ActItem::Way ActItem::FindWay() const {
    const CampaignManager& campaign = CampaignManager::Instance();
    if (m_actData->m_chapters.empty() || m_actData->m_isLocked || !campaign.m_selectedCampaign) return Way::None;
    const auto* progress = campaign.GetProgression_Act(campaign.m_selectedCampaign->m_campaign_id, m_actData->m_act_id);
    if (!progress) return Way::Enter;
    return progress->m_isActCompleted ? Way::Replay : Way::Continue;
}

void ActItem::SomeButtonClicked() {
    const Way way = FindWay();
    CampaignManager& campaign = CampaignManager::Instance();
    const auto& selected = campaign.m_selectedCampaign;
    if (selected && selected->m_acts.front().m_isLocked) // the player's progression has not come
        return campaign.OnSelectCampaign.Raise(selected);
    if (way == Way::None)
        return ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("LOC_ACT_LOCK"), eToastTypes::WARNING);
    campaign.OnActSelectDone.Clear(); // another act may have been tapped before
    campaign.OnActSelectDone.Hear(this, &ActItem::ActSelectDone);
    const char* type = way == Way::Enter ? "Enter" : way == Way::Replay ? "Replay" : "Continue";
    AnalyticsHandlerHelper::Act_Select_Details(type, m_actData->m_act_desc, m_actData->m_act_name);
    campaign.OnSelectAct.Raise(m_actData);
    if (way == Way::Enter) ReportFirstStep("Enter_Underground_Trials", "isFTUE_EVENT_Enter_Underground_Trials_Fired");
}

void ActItem::ActSelectDone(const CampaignManager::ActRef&) {
    ScreenController::Instance->ShowScreen(eScreens::CampaignRaceViewScreen);
}
