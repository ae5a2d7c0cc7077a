#include "ChapterItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/ToastMessage.h"

using namespace engine;

REGISTER_COMPONENT(ChapterItem)

void ChapterItem::OnEnable() { CampaignManager::Instance().OnSelectChapter.Hear(this, &ChapterItem::ChapterSelected); }

void ChapterItem::SetItem(CampaignManager::ChapterRef chapter, int number) {
    m_chapterData = std::move(chapter);
    GetObject().m_name = m_chapterData->m_chapterId;
    m_chapterNumber = number;
    const bool isOpen = !m_chapterData->m_isLocked;
    const auto progress = CampaignManager::Instance().GetProgression_Chapter(m_chapterData->m_chapterId);
    m_label->SetText(LocalizationUtility::GetTermValue(LocalizeKey::KEY_CAMPAIGN_CHAPTER) + " " +
                     std::to_string(number));
    m_lockObject->SetActive(!isOpen);
    m_bonusOject->SetActive(isOpen && m_chapterData->m_isPremium);
    m_badgeObject->SetActive(isOpen && !m_chapterData->m_isPremium &&
                             (!progress || progress->m_normal.completed_races.empty()));
}

void ChapterItem::OnClick_CampaignItem(bool isButton) {
    CampaignManager& campaign = CampaignManager::Instance();
    const auto& selected = campaign.m_selectedChapter;
    m_badgeObject->SetActive(false);
    if (m_chapterData->m_isLocked)
        ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("LOC_CHAPTER_LOCK"), eToastTypes::WARNING);
    else if (!isButton || !selected || selected->m_chapterId != m_chapterData->m_chapterId)
        campaign.OnSelectChapter.Raise(m_chapterData);
}

void ChapterItem::ChapterSelected(const CampaignManager::ChapterRef& chapter) {
    const bool isOwn = chapter == m_chapterData;
    if (isOwn) CampaignManager::Instance().m_selectedChapterNumber = m_chapterNumber;
    m_selectionObject->SetActive(isOwn);
}
