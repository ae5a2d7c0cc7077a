#pragma once
// One perk of the season pass.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Icon;
class Label;
} // namespace engine

struct Perk;

class SeasonPerkItem : public engine::Component {
public:
    engine::Ref<engine::Icon> m_picture;
    engine::Ref<engine::Label> m_name, m_description;
    engine::Ref<engine::Label> m_state; // whether the player has it, or what is missing
    FIELDS(m_picture, m_name, m_description, m_state)

    void Show(const Perk& perk);
};
