#pragma once
// A stat of an ability at its current and next level, in percent. Its layout is "Prefabs/AbilityStat".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <string>

namespace engine {
class Label;
}

struct MyAbility;

class AbilityInfoPopupStatItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_StatName, m_CurrentUpgradePercent, m_NextUpgradePercent;
    engine::Ref<engine::Object> m_ArrowSeprator;
    FIELDS(m_StatName, m_CurrentUpgradePercent, m_NextUpgradePercent, m_ArrowSeprator)

    void Init(const std::string& name, int currentPercent, int nextPercent); // next: 0 or less if there is none
};

// Fills the list's children, which are copied from the first.
void ShowAbilityStats(engine::Object& list, const MyAbility& ability, bool hasNext);
