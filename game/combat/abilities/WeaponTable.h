#pragma once
// A table beside the road with a random one of its weapons.
#include "WeaponData.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <vector>

class WeaponTable : public engine::Component {
public:
    std::vector<WeaponType> weaponsOnTable;
    FIELDS(weaponsOnTable)
    WeaponType m_selectedWeapon = WeaponType::None;
    void OnEnable() override;
};
