/*
 * One class for each lesson, built on the hooks of VehicleFTUE_Lesson: Step runs in each step,
 * Perform makes the move in the player's place, and OnUIActionPerformed follows once it is made.
 * The two special moves share VehicleFTUE_Ability and differ in the move's number, the meter they
 * keep empty and where GoOn leads.
 */
#pragma once
// What the tutorial race teaches, in this order.
#include "VehicleFTUE_Lesson.h"

class VehicleFTUE_Turn : public VehicleFTUE_Lesson {
public:
    using VehicleFTUE_Lesson::VehicleFTUE_Lesson;
    void Initialise() override;
    VEHICLE_FTUE_STATES GetState() const override { return VEHICLE_FTUE_STATES::eTURN; }

protected:
    void Step() override;
    // Nothing to do for him: the controller lets the bike steer itself whenever he doesn't.
    void Perform() override {}
    void OnUIActionPerformed() override;

private:
    bool m_isTurnDone = false;
    // Seconds left until the next lesson, counted once the turn is done.
    float m_waitTime = 0;
};

// A special move. Its meter fills while the opponent comes alongside.
class VehicleFTUE_Ability : public VehicleFTUE_Lesson {
public:
    // `ability` is the place in the rider's list of abilities, and picks both the move and its
    // meter.
    VehicleFTUE_Ability(AllVehicleManager& race, int ability);
    void Initialise() override;

protected:
    void Step() override;
    void Perform() override;
    void OnUIActionPerformed() override;
    virtual void GoOn() = 0; // after the move

private:
    void OnAbilityPerformCompleted();
    const int m_ability;
    // The first in percent, the others in seconds: until GoOn after the move, and until he may be
    // asked again.
    float m_hypeFillPercent = 0, m_waitTime = 0, m_charResetAgain = 0;
    // The first means that he has been asked, the second that the move was completed.
    bool m_isPauseDone = false, m_isAbilityExecuted = false;
};

class VehicleFTUE_Ability_1 : public VehicleFTUE_Ability {
public:
    explicit VehicleFTUE_Ability_1(AllVehicleManager& race) : VehicleFTUE_Ability(race, 0) {}
    void Initialise() override;
    VEHICLE_FTUE_STATES GetState() const override { return VEHICLE_FTUE_STATES::eABILITY_1; }

protected:
    void GoOn() override;
};

class VehicleFTUE_Boost : public VehicleFTUE_Lesson {
public:
    using VehicleFTUE_Lesson::VehicleFTUE_Lesson;
    void Initialise() override;
    VEHICLE_FTUE_STATES GetState() const override { return VEHICLE_FTUE_STATES::eBOOST; }

protected:
    void Step() override;
    void Perform() override;
    void OnUIActionPerformed() override;

private:
    void FollowBoost();
    bool m_isBoosted = false;
    // Steps in which the boost was found active, for the one moment when the opponent is slowed.
    int m_frameCounter = 0;
    float m_waitTime = 0;
};

class VehicleFTUE_Kick : public VehicleFTUE_Lesson {
public:
    explicit VehicleFTUE_Kick(AllVehicleManager& race);
    void Initialise() override;
    VEHICLE_FTUE_STATES GetState() const override { return VEHICLE_FTUE_STATES::eKICK; }

protected:
    void Step() override;
    void Perform() override;
    void OnUIActionPerformed() override;

private:
    void HoldOpponent(bool maySteer); // keeps him beside the player, who may steer meanwhile or not
    void OnKickHit();
    // The first is taken back if the kick misses. The last tells that the opponent has begun to
    // wind up.
    bool m_isKickDone = false, m_hasHit = false, m_isAIAbilityPref = false;
    // The first two are set anew whenever the opponent is out of reach, so these values matter
    // only until then.
    float m_kickWaitTime = 1, m_abilityPrefTime = 0.4f, m_waitTime = 0;
};

class VehicleFTUE_Ability_2 : public VehicleFTUE_Ability {
public:
    explicit VehicleFTUE_Ability_2(AllVehicleManager& race) : VehicleFTUE_Ability(race, 1) {}
    VEHICLE_FTUE_STATES GetState() const override { return VEHICLE_FTUE_STATES::eABILITY_2; }

protected:
    void Step() override;
    void GoOn() override; // to the end of the race
};
