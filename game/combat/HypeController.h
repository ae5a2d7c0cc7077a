#pragma once
// What a rider has earned toward each of its abilities by fighting, by suffering and by waiting.
#include "engine/core/Life.h"

#include <vector>

namespace Vask_Combat {

class BaseAttack;
class Character;

class HypeController : public engine::Living {
public:
    explicit HypeController(Character& character);
    void CustomUpdate(); // once a frame
    bool CanPerformAbility(const BaseAttack& ability) const;
    float GetAbilityFillAmount(const BaseAttack& ability) const; // of what it needs; may pass 1 by the last gain
    void FillAbilityHypeByPercentage(const BaseAttack& ability, float aPercentage);
    void HypePickedUp(float aHypeVal);

private:
    Character& m_character;
};

} // namespace Vask_Combat
