#pragma once
// A row of statistics: a title and a number.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class PlayerProfileDataItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_title, m_count;
    FIELDS(m_title, m_count)
    void Set(const std::string& a_title, int a_count);
};
