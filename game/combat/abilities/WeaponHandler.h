#pragma once
// The player's use of weapons. No track has any yet, so the button stays hidden.
#include "WeaponData.h"
#include "engine/core/Event.h"

#include <map>

namespace engine {
class Object;
}

namespace Vask_Combat {

class Character;

class WeaponHandler : public engine::Living {
public:
    explicit WeaponHandler(Character& aCharacter) : characterClass(aCharacter) {}
    void ActivateAnimation() {} // its button
    void SetWeaponButton(bool isActive);
    void UpdateWeaponAnalyticsData(WeaponType weapon, int throws, int hits);

    engine::Event<engine::Object*> weaponUsed, weaponHitPosition;
    std::map<WeaponType, WeaponDataForAnalytics> m_weaponAnalyticsData;
    WeaponType activeWeapon = WeaponType::None;
    bool isWeaponButtonActive = false;

private:
    Character& characterClass;
};

} // namespace Vask_Combat
