#pragma once
// The weapons that lie beside the road, and how often each has been used.
#include "engine/core/Names.h"

NAMED_ENUM(WeaponType, None, Pipe, bat)

struct WeaponDataForAnalytics {
    WeaponType m_weaponType = WeaponType::None;
    int m_weaponThrowCount = 0, m_weaponHitCount = 0;
};
