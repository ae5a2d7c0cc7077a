#include "Enhancers.h"

#include "engine/core/TemplateFile.h"
#include "game/content/AssetDataManager.h"

namespace VASK_COMPOSITE_ICONS {

REGISTER_COMPONENT(Enhancers)

void Enhancers::Draw(const std::string& id, bool) {
    using Part = CompositeIconSpriteTypes;
    const auto find = &AssetDataManager::GetCompositeIconSprites;
    const ItemOwner owner = FindOwner(id, std::string_view("_ENHANCER").size());
    const bool isCommon = owner.characterClass.empty(), isSuperstars = !owner.superstar.empty();
    find(isCommon ? "COMMON" : owner.characterClass, Part::Card).ShowIn(*mainBgImg);
    superStarIconImg->SetActive(isSuperstars);
    commonIconImg->SetActive(!isSuperstars);
    cornerGO->SetActive(!isCommon);
    superstarBadgeGO->SetActive(isSuperstars);
    classSpecificImg->SetActive(!isCommon && !isSuperstars);
    if (isSuperstars)
        AssetDataManager::GetSprite(owner.superstar, TextureTypes::CharacterIcons).ShowIn(*superStarIconImg);
    else find("ENHANCER", Part::Icons).ShowIn(*commonIconImg);
    if (!isCommon) find(owner.characterClass, Part::Icons).ShowIn(*classSpecificImg);
}

} // namespace VASK_COMPOSITE_ICONS
