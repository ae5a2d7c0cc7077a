#pragma once
// Hype: a meter for each ability of a rider, filled by hits dealt, hits taken and time. Full, the ability can start.
#include "engine/core/Life.h"

#include <vector>

namespace Vask_Combat {

class BaseAttack;
class Character;

class HypeController : public engine::Living {
public:
    explicit HypeController(Character& character); // once its abilities are set up
    void CustomUpdate();                           // once a frame
    bool CanPerformAbility(const BaseAttack& ability) const;
    float GetAbilityFillAmount(const BaseAttack& ability) const; // 1 is full; may be a little above
    void FillAbilityHypeByPercentage(const BaseAttack& ability, float aPercentage);
    void SetAbilityHypeByPercentage(const BaseAttack& ability, float aPercentage); // whatever it was
    void HypePickedUp(float aHypeVal) { ChangeInTotalHype(aHypeVal); }
    void OnAbilityExecution(BaseAttack* ability); // empties its meter

private:
    struct AbilityHypeData {
        engine::Ref<BaseAttack> baseAttack;
        float requiredHypeValue = 100;
        float currentHypeValue = 0;
        float abilityFillTime = 0;     // seconds since it was empty
        bool abilityActivated = false; // full: gains no more until it is used
        float AbilityFillAmount() const;
    };
    const AbilityHypeData* Find(const BaseAttack& ability) const;
    void Fill(AbilityHypeData& meter, float aChangeInHype);
    void ChangeInTotalHype(float aChangeInHype);
    void OnPunchDeal();
    void OnPunchTaken();
    void OnKickDeal();
    void OnKickTaken();
    void OnReversalDeal();
    void OnAbilityTaken();

    Character& m_character;
    std::vector<AbilityHypeData> abilityHypeData; // none for an ability without a record
};

} // namespace Vask_Combat
