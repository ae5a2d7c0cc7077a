#pragma once
// A value before and after an upgrade; the second counts up from the first. "Prefabs/LevelUpRow" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "game/content/ItemPicture.h"

#include <string>

namespace engine {
class Label;
}

struct LevelUpRow {
    std::string name; // text key
    int before = 0, after = 0;
    ItemPicture icon{};
    std::string unit{};
    bool isLimit = false; // how far it may rise, not how far it has
};

class LevelUpComponent : public engine::Component {
public:
    engine::Ref<engine::Label> m_name, m_current, m_next;
    engine::Ref<engine::Object> m_icon, m_arrow;
    FIELDS(m_name, m_current, m_next, m_icon, m_arrow)
    void setValue(const LevelUpRow& row, double delay = 0); // seconds until it counts
};
