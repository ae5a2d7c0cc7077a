#pragma once
// A value before and after an upgrade; the second counts up from the first. Its layout is "Prefabs/LevelUpRow".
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
    bool isLimit = false; // the values are limits, not levels reached
};

class LevelUpComponent : public engine::Component {
public:
    engine::Ref<engine::Label> m_name, m_current, m_next;
    engine::Ref<engine::Object> m_icon, m_arrow;
    FIELDS(m_name, m_current, m_next, m_icon, m_arrow)
    void setValue(const LevelUpRow& row, double delay = 0); // seconds before counting starts
};
