#include "CharacterIcon.h"

#include "ClassColour.h"
#include "StarRow.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"

namespace VASK_COMPOSITE_ICONS {

REGISTER_COMPONENT(CharacterIcon)

void CharacterIcon::Draw(const std::string& id, bool isSmall) {
    const auto star = CharacterManager::Instance().GetMySuperStar(id);
    nameGO->SetActive(star && !isSmall);
    stars->GetObject().SetActive(star != nullptr);
    if (!star) return ItemPicture{}.ShowIn(*characterImg);
    SetClassColour(*ring, star->m_characterClass);
    AssetDataManager::GetSprite(star->m_characterShortName, TextureTypes::CharacterIcons).ShowIn(*characterImg);
    stars->Show(star->m_starLevel);
    characterName->SetTerm(star->m_displayName);
}

} // namespace VASK_COMPOSITE_ICONS
