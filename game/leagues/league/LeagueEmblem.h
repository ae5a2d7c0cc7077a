#pragma once
// The emblem of a league tier.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Icon;
}

class LeagueEmblem : public engine::Component {
public:
    engine::Ref<engine::Icon> m_shield, m_sign;
    FIELDS(m_shield, m_sign)

    void Show(int tierNo); // from 1
};
