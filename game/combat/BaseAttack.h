#pragma once
// One special move of a rider, and how far it is. What it does to whom is the matter of its kind.
#include "AbilityPropertyData.h"
#include "body/MoveRelatedIKData.h"
#include "engine/core/Component.h"
#include "engine/core/Names.h"

class Vehicle;
namespace engine {
class Animator;
}

namespace Vask_Combat {

class Character;

NAMED_ENUM(AbilityBasicTypes, Melee, Mid_Range, Long_Range, Independent)
NAMED_ENUM(AbilityState, Idle, Prep, Action, Settle, ActionPrep, Reaction, WaitingForAction)

class BaseAttack : public engine::Component {
public:
    virtual void InitializeAbility(const SO_AbilityPropertyData& aAbilityData, Character& aMyCharacter);
    virtual void StartAbility(engine::Animator&, Vehicle*) {} // without a target where its kind needs none
    virtual void StartMidRangeAction() {}
    virtual void FallBothPlayers() {}
    virtual void StartReactionOnOpponent() {}
    virtual bool ChangeOpponent(Vehicle&) { return false; } // false: it keeps the one that it has
    virtual bool CancelMove() { return false; }             // false: too late
    virtual void GetPlayerBackToBike() {}
    virtual void AttachAndOffsetPlayer() {}
    virtual bool ReversalInvoked() { return false; } // false: refused
    virtual void StartReversalRagdollReaction() {}
    Character* ReturnTargetCharScript() const { return mTargetCharScript; }
    Character* ReturnPlayerCharScript() const { return mPlayerCharScript; }
    float GetAbilityDamage() const; // in points, before a critical hit

    std::string abilityID, abilityName;
    std::string abilityImage = "fist"; // the theme's icon
    AbilityBasicTypes abilityType = AbilityBasicTypes::Melee;
    AbilityState abilityState = AbilityState::Idle;
    float abilityDamagePercent = 80; // of the bike's damage
    MoveRelatedIKData abilityIKData;

protected:
    engine::Ref<Character> mTargetCharScript, mPlayerCharScript;
};

} // namespace Vask_Combat
