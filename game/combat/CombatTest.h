#pragma once
// Switches for trying fights. Riders, bikes and buttons ask for them while one exists, which is only on the
// developers' bench: ./play --race arena --bench Fights. What it measures is shown by game/devtools/combat/.
#include "BaseAttack.h"
#include "engine/core/Fields.h"

namespace Vask_Combat {

class CombatTest : public engine::Component {
public:
    static inline engine::Ref<CombatTest> Instance; // the latest
    // Null unless the rider is the player's: only his moves are timed and watched.
    static CombatTest* Watching(const Character& rider);

    bool pauseAfterEveryPunch = false, pauseAfterEveryKick = false, pauseAfterEveryAbility = false;
    bool showRPGDebugVal = false, enableAbilityTimers = false;               // read-outs
    bool disableHealthCalculations = false, disablePlayerHeathBleed = false; // both for every bike
    bool rearViewCamEnable = false;                                          // from the next race on
    bool disableAIAttack = false;                                            // abilities of opponents
    bool disableAutoAttacks = false, disablePlayerAutoAttack = false, disableAIAutoAttack = false; // punches
    bool aiPerformKickOnPlayer = false;                                                            // answers an ability
    float aiPerformKickAfterTime = 0;                                                              // seconds
    bool disableReversalForAI = false, disableCoolDownForAbilities = false;
    bool performSpecificAbilityType = false, performSpecificAbilityNumber = false, avoidSpecificAbilityType = false;
    AbilityBasicTypes specificAbilityType = AbilityBasicTypes::Melee, avoidAbilityType = AbilityBasicTypes::Melee;
    int specificAbilityNum = 0; // in the rider's list
    FIELDS(pauseAfterEveryPunch, pauseAfterEveryKick, pauseAfterEveryAbility, showRPGDebugVal, enableAbilityTimers,
           disableHealthCalculations, disablePlayerHeathBleed, rearViewCamEnable, disableAIAttack, disableAutoAttacks,
           disablePlayerAutoAttack, disableAIAutoAttack, aiPerformKickOnPlayer, aiPerformKickAfterTime,
           disableReversalForAI, disableCoolDownForAbilities, performSpecificAbilityType, performSpecificAbilityNumber,
           avoidSpecificAbilityType, specificAbilityType, avoidAbilityType, specificAbilityNum)

    // ---- What opponents may do.
    bool AIAttackDisabled() const { return disableAIAttack; }
    bool MayPunchByItself(const Character& rider) const;
    bool MayTry(AbilityBasicTypes type) const;
    void PerformKick(Character& rider); // an ability has started against it

    // ---- What the player's own rider does.
    void AbilityStarted(BaseAttack& aAbility);
    void ActionStarted(const BaseAttack& aAbility);
    void StopTimer();
    void ShowRearView(Character& rider) const;
    engine::Event<> m_onPause; // the race is to stop for a look

    engine::Ref<BaseAttack> mAbilityInFocus;
    bool mAbilityStarted = false, mActionStarted = false; // their timers run
    double mAbilityStartedTime = 0, mActionStartTime = 0; // game seconds

    void OnCreate() override { Instance = this; }

private:
    engine::Routine CallMethodAfterTime(std::function<void()> action, float seconds);
};

} // namespace Vask_Combat
