#pragma once
// The sign of a league tier, from gravel to legend.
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
