#include "UiCampaignSelectScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/shell/scenes/LoadingScene.h"

REGISTER_COMPONENT(UiCampaignSelectScreen)

void UiCampaignSelectScreen::OnEnable() {
    for (const auto& campaign : CampaignManager::Instance().m_campaignList)
        m_items.Add(*m_campaignItem).SetItem(campaign);
    LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::None);
}
