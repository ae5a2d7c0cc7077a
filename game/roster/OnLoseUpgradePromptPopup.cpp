#include "OnLoseUpgradePromptPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/MySuperStar.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <utility>

using namespace engine;

REGISTER_COMPONENT(OnLoseUpgradePromptPopup)

namespace {
const MySuperStar* FindRacer() {
    const auto& match = GamePlayDataManager::Instance().m_matchMakingData;
    return match && !match->m_allPlayers.empty() ? match->m_allPlayers.front().m_superStar.get() : nullptr;
}
} // namespace

void OnLoseUpgradePromptPopup::ShowAfterLoss() {
    const bool isLost = std::exchange(GameManager::instance->isLastGameLost, false);
    if (isLost && FindRacer()) PopupManager::Instance->ShowToClose(ePopupName::OnLoseUpgradePromptPopup);
}

void OnLoseUpgradePromptPopup::OnEnable() {
    const MySuperStar* racer = FindRacer();
    if (!racer) return;
    m_superstar = racer->m_characterId;
    charcterName->SetTerm(racer->m_displayName);
    AssetDataManager::GetCompositeIconSprites(racer->m_characterClass, CompositeIconSpriteTypes::Icons)
        .ShowIn(*characterClassIcon);
    AssetDataManager::SetSprite(*characterIcon, m_superstar, TextureTypes::Inventory, true);
}

void OnLoseUpgradePromptPopup::UpgradeNowButtonClicked() {
    ButtonClicked("KEY_UPGRADE");
    GameManager::instance->currentSelectedCharId = m_superstar;
    PopupManager::Instance->Hide();
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarScreen);
}
