#pragma once
// What an ability does now and will do at its next level, in percent. "Prefabs/AbilityStat" in a layout.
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

    void Init(const std::string& name, int currentPercent, int nextPercent); // none: 0 or less
};

// Fills the list's children, of which its layout has the first.
void ShowAbilityStats(engine::Object& list, const MyAbility& ability, bool hasNext);
