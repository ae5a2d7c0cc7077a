#pragma once
// Every picture of the game by its kind and id. Superstars, enhancers, metals and training kits are put together
// from parts; all others stand in the catalogues of assets/Images/TextureData.
//     AssetDataManager::SetSprite(*m_icon, "GEMS", TextureTypes::Currency);
#include "ItemPicture.h"
#include "TextureTypes.h"

class TextureData;

class AssetDataManager {
public:
    // Shows an item on this object, which must have its size, in place of what it showed before.
    static void SetSprite(engine::Object& target, const std::string& id, TextureTypes kind, bool smallSize = false);

    // Empty when there is none.
    static ItemPicture GetSprite(const std::string& id, TextureTypes kind, bool smallSize = false);
    static ItemPicture GetCompositeIconSprites(const std::string& id,
                                               CompositeIconSpriteTypes part); // "CHARACTER_GIANT"
    static ItemPicture GetAbilityIcon(const std::string& shortName, const std::string& abilityId);
    static ItemPicture GetQualityIcon(int level);
    static ItemPicture GetVehicleIcon(const std::string& bikeName); // "eMORTVALE_CHOPPER"
    static bool IsIconComposite(const std::string& id, TextureTypes kind);
    static std::string GetRealIDForInventory(const std::string& id, TextureTypes kind);
    static const TextureData& GetTexData(TextureTypes kind);

    // A new obstacle or ramp of the template at this path; none if there is no such.
    static engine::Object* InstantiateObstacle(const std::string& aID);
};
