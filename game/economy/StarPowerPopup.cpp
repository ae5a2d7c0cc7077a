#include "StarPowerPopup.h"

#include "Popup_StarPowerItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/content/AssetDataManager.h"
#include "game/lobby/RaceTypeData.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/StaminaDataManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(StarPowerPopup)

bool StarPowerPopup::IsTooTired(const MySuperStar& superStar, const RaceTypeData& race) {
    return superStar.m_stamina < std::min(race.m_normal_stamina_cost, race.m_bonus_stamina_cost);
}

void StarPowerPopup::OnEnable() {
    m_mySuperStar = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    if (!m_mySuperStar) return;
    m_mySuperStar->OnStaminaRefill.Add(this, &StarPowerPopup::UpdatedStaminaValues);
    CharNameText->SetTerm(m_mySuperStar->m_displayName);
    AssetDataManager::SetSprite(*charatcerProfilePic, m_mySuperStar->m_characterId, TextureTypes::Inventory, true);
    UpdatedStaminaValues(*m_mySuperStar);
    PopulateStaminaPacks();
}

void StarPowerPopup::OnDisable() {
    if (m_mySuperStar) m_mySuperStar->OnStaminaRefill.Remove(this, &StarPowerPopup::UpdatedStaminaValues);
}

void StarPowerPopup::UpdatedStaminaValues(MySuperStar& a_superStar) {
    const int most = a_superStar.m_maxStamina;
    staminaFill->m_fill = static_cast<float>(a_superStar.m_stamina) / static_cast<float>(std::max(most, 1));
    staminaValue->SetText(std::to_string(a_superStar.m_stamina) + "/" + std::to_string(most));
}

void StarPowerPopup::PopulateStaminaPacks() {
    const auto& packs = StaminaDataManager::Instance().GetStaminaCollection();
    while (m_packParent->GetChildCount() < packs.size()) GetWorld().Copy(m_packParent->GetChild(0), m_packParent);
    for (std::size_t i = 0; i < m_packParent->GetChildCount(); ++i) {
        Object& card = m_packParent->GetChild(i);
        card.SetActive(i < packs.size());
        if (i < packs.size())
            card.Get<Popup_StarPowerItem>()->Init(m_mySuperStar, packs[i],
                                                  [this](int button) { ButtonPressInvoke(button); });
    }
}

void StarPowerPopup::ClosePopup() {
    AnalyticsHandlerHelper::Popup_Action("StarPowerPopup", ToName(SceneController::GetCurrentScreen()), "Click_Close");
    PopupManager::Instance->Hide();
}
