#pragma once
// A chapter of the act in the strip on the map. "Prefabs/ChapterTab" in a layout.
#include "engine/core/Component.h"
#include "game/campaign/CampaignManager.h"

namespace engine {
class Label;
}

class ChapterItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_label;
    engine::Ref<engine::Object> m_selectionObject, m_lockObject, m_bonusOject, m_badgeObject;
    FIELDS(m_label, m_selectionObject, m_lockObject, m_bonusOject, m_badgeObject)
    HANDLERS(OnClick_CampaignItem)

    void SetItem(CampaignManager::ChapterRef chapter, int number); // from 1
    // The screen itself passes false: the chapter is then chosen again even if it was before.
    void OnClick_CampaignItem(bool isButton);
    const CampaignManager::ChapterRef& GetChapter() const { return m_chapterData; }

    void OnEnable() override;

private:
    void ChapterSelected(const CampaignManager::ChapterRef& chapter);

    CampaignManager::ChapterRef m_chapterData;
    int m_chapterNumber = 0;
};
