#include "WeaponHandler.h"

#include "game/combat/Character.h"

namespace Vask_Combat {

void WeaponHandler::SetWeaponButton(bool isActive) {
    isWeaponButtonActive = isActive;
    characterClass.activateWeapon.Raise(isActive);
}

void WeaponHandler::UpdateWeaponAnalyticsData(WeaponType weapon, int throws, int hits) {
    WeaponDataForAnalytics& counts = m_weaponAnalyticsData[weapon];
    counts.m_weaponType = weapon;
    counts.m_weaponThrowCount += throws;
    counts.m_weaponHitCount += hits;
}

} // namespace Vask_Combat
