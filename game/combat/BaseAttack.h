#pragma once
// One special move of a rider, and its progress. Subclasses decide what it does to whom; what the bodies do is data
// (docs/fights.md).
#include "AbilityPropertyData.h"
#include "body/MoveRelatedIKData.h"
#include "engine/core/Component.h"
#include "engine/core/Names.h"
#include "game/combat/abilities/OffsetAccordingToSize.h"

class Vehicle;
struct FightMove;

namespace Vask_Combat {

class Character;
struct AbilityRecord;
struct AudioFrameData;

NAMED_ENUM(AbilityBasicTypes, Melee, Mid_Range, Long_Range, Independent)
NAMED_ENUM(AbilityState, Idle, Prep, Action, Settle, ActionPrep, Reaction, WaitingForAction)

class BaseAttack : public engine::Component {
public:
    // The ability that a superstar's data describes, on an object of its own below the rider.
    static BaseAttack& Make(Character& rider, const std::string& id, const AbilityRecord& record);
    virtual void InitializeAbility(const SO_AbilityPropertyData& aAbilityData);

    virtual void StartAbility(Vehicle* aTargetVehicle); // null: no target
    virtual void StartMidRangeAction() {}
    virtual void FallBothPlayers() {}
    virtual void StartReactionOnOpponent() {}
    virtual bool ChangeOpponent(Vehicle&) { return false; } // false: it keeps its target
    virtual bool CancelMove() { return false; }             // false: too late
    virtual void GetPlayerBackToBike(float seconds);
    virtual void AttachAndOffsetPlayer(float /*seconds*/) {}
    virtual bool ReversalInvoked() { return false; } // false: refused
    virtual void StartReversalRagdollReaction() {}
    virtual void Drop(); // ends it at once, without further effects
    bool GiveUp();       // likewise, and leaps home with a shrug

    Character* ReturnTargetCharScript() const { return mTargetCharScript; }
    Character* ReturnPlayerCharScript() const { return mPlayerCharScript; }
    float GetAbilityDamage() const; // in points, before a critical hit
    const FightMove& GetMove() const { return *m_move; }
    bool HasJustGivenUp() const;
    bool CanBeReversed() const { return m_isReversalOpen && !mReversalInvoked; }
    bool IsBeingReversed() const; // its target has countered it, and strikes back

    std::string abilityID, abilityName;
    std::string abilityImage = "fist"; // the theme's icon
    AbilityBasicTypes abilityType = AbilityBasicTypes::Melee;
    AbilityState abilityState = AbilityState::Idle;
    float abilityDamagePercent = 80; // of the bike's damage
    MoveRelatedIKData abilityIKData;
    std::vector<OffsetAccordingToSize> offsetValues; // none: hips on hips, default room between the bikes

    void OnFrame() override;

protected:
    virtual void Advance() {} // each frame of the race while it runs
    void Play(const std::string& move);
    void BeginPhase(AbilityState state);
    void OpenReversal(); // its target may counter it until shortly before the hit
    bool AcceptReversal(AbilityState phase);
    void PlayReversalOnOpponent();
    void ChangeTarget(Vehicle& target);
    void LeadTargetBike();          // keeps it level with its own
    void KeepOpponentBeside();      // during the player's wind-up
    void HoldTargetBike();          // it has hit: until the ability ends
    engine::Vec3 GetOffset() const; // of the victim, in the attacker's space
    void StrikeTarget();

    engine::Ref<Character> mTargetCharScript, mPlayerCharScript;
    const AbilityRecord* m_record = nullptr;
    const FightMove* m_move = nullptr; // the one that hits the target
    float mPhaseTime = 0;              // seconds of the race since the last move began
    bool mReversalInvoked = false;

private:
    void LetTargetGo();
    void PlayAudio();
    void PlayAudio(const std::vector<AudioFrameData>& sounds, std::size_t& next, const Character& rider,
                   const std::string& move);
    bool m_isReversalOpen = false;
    double m_gaveUpAt = -60; // game seconds
    std::size_t mNextSoundToPlay = 0, m_nextReactionSound = 0;
};

} // namespace Vask_Combat
