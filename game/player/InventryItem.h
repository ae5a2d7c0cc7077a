#pragma once
// An item in the player's inventory, with its amount. Its layout is "Prefabs/InventoryItem".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "game/content/TextureTypes.h"

namespace engine {
class Label;
}

class InventryItem : public engine::Component {
public:
    struct Holding {
        std::string id;
        TextureTypes kind{};
        std::string name; // its text's key
        int units = 0;
        bool isNew = false;
    };

    engine::Ref<engine::Object> itemIcon, m_badge;
    engine::Ref<engine::Label> headerText, quantityText;
    FIELDS(itemIcon, m_badge, headerText, quantityText)

    void Set(const Holding& holding);
};
