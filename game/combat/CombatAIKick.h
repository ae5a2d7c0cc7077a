#pragma once
// Decides when an AI rider kicks, by the race's aggressiveness.

namespace Vask_Combat {

class Character;

class CombatAIKick {
public:
    explicit CombatAIKick(Character& character) : mCharacterReference(character) {}
    void OpponentEnteredCloseRange();
    void OpponentEnteredInMidRange();
    void OpponentExitClosedRange();
    void CancelKick();
    void Update(float seconds);

private:
    struct Chance {
        float percentage, least, most; // seconds until the kick
    };
    void CalculateBlindkKickChance();
    void CalculateCloseRangeKickChance();
    void CalculateCloseRangeHealthAffectedChance();
    void Roll(const Chance& chance);

    Character& mCharacterReference; // it owns this
    float mTimeToInvoke = 0, mLateKickTimer = 0;
    bool mKickInvoked = false, mLateKickCheckStart = false;
};

} // namespace Vask_Combat
