#include "Elements.h"

#include "ClassColour.h"
#include "engine/core/TemplateFile.h"
#include "game/content/AssetDataManager.h"

namespace VASK_COMPOSITE_ICONS {

REGISTER_COMPONENT(Elements)

void Elements::Draw(const std::string& id, bool) {
    using Part = CompositeIconSpriteTypes;
    const ItemOwner owner = FindOwner(id, std::string_view("_UPGRADE_METAL").size());
    const bool isCommon = owner.characterClass.empty(), isSuperstars = !owner.superstar.empty();
    AssetDataManager::GetCompositeIconSprites(isCommon ? "COMMON" : owner.characterClass, Part::Ribbons)
        .ShowIn(*ribbonImg);
    outerRingCommon->SetActive(isCommon);
    outerRingOthers->SetActive(!isCommon);
    classIcon->SetActive(!isCommon && !isSuperstars);
    superStarOuterRing->SetActive(isSuperstars);
    if (isSuperstars) {
        SetClassColour(*superStarOuterRing, owner.characterClass);
        AssetDataManager::GetSprite(owner.superstar, TextureTypes::CharacterIcons).ShowIn(*superStarIcon);
    } else if (!isCommon) {
        AssetDataManager::GetCompositeIconSprites(owner.characterClass, Part::Icons).ShowIn(*classIcon);
    }
}

} // namespace VASK_COMPOSITE_ICONS
