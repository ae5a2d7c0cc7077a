#pragma once
// A campaign to choose, as a poster. "Prefabs/CampaignItem" in a layout.
#include "engine/core/Component.h"
#include "game/campaign/CampaignManager.h"

namespace engine {
class Image;
class Label;
} // namespace engine

class CampaignItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_campaignHeader, m_description, m_campaignConditionDesion_text,
        m_campaignConditionValue_text;
    engine::Ref<engine::Image> m_itemImage;
    engine::Ref<engine::Object> m_lockObject, m_comingSoonObject;
    FIELDS(m_campaignHeader, m_description, m_campaignConditionDesion_text, m_campaignConditionValue_text, m_itemImage,
           m_lockObject, m_comingSoonObject)
    HANDLERS(OnClick_CampaignItem)

    void SetItem(CampaignManager::CampaignRef campaign);
    void OnClick_CampaignItem();

private:
    void SetProgression();
    void ShowCondition();

    CampaignManager::CampaignRef m_campaignData;
    bool m_isLocked = true, m_isComingSoon = false;
};
