#include "WeaponTable.h"

#include "engine/core/Maths.h"
#include "engine/core/TemplateFile.h"

REGISTER_COMPONENT(WeaponTable)

void WeaponTable::OnEnable() {
    const int count = static_cast<int>(weaponsOnTable.size());
    m_selectedWeapon =
        count ? weaponsOnTable[static_cast<std::size_t>(engine::Random::Range(0, count))] : WeaponType::None;
}
