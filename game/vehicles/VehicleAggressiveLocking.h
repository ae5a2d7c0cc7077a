#pragma once
// Picks an opponent and brings the bike alongside, rider level with rider. Only AI bikes are moved, never the player's.
// All distances are squared.
#include "VehicleEnums.h"
#include "VehicleFunction.h"
#include "engine/core/Maths.h"

class AllVehicleManager;
class Vehicle;

class VehicleAggressiveLocking : public VehicleFunction {
public:
    void FixedUpdate() override;
    void UpdateCombatRangeValues();
    // Each keeps the bike from locking for a while.
    void OnBrakePressed();
    void OnSideWallCollided();
    void OnVehicleCollided();
    void OnGotKicked();
    void OnVehicleFall();
    void OnAbilityPerformed();

private:
    Vehicle& GetVehicle() const;
    AllVehicleManager& GetRace() const;
    Vehicle* GetTarget() const;
    bool IsPlayer(const Vehicle& vehicle) const;
    float SquareDistanceTo(const Vehicle& vehicle) const;
    float StepsPassed() const; // how long this step is, in steps of TunedStep seconds

    void ValidateCanLock();
    bool IsKickedInLesson() const;
    bool CanFightNow() const;

    // ---- Choosing a target.
    void SetNearestVehicleAsTarget();
    Vehicle* ChooseForPlayer() const;
    Vehicle* ChooseForAI() const;
    void UpdateTarget(float maxDistance); // to a nearer one
    bool TargetInProximity();
    bool KeepsPlayerInReach();
    bool IsInReach(const Vehicle& target) const;
    bool IsNeighbour(const Vehicle& target) const;
    void SetRanges(float distance, bool isBoundIncluded);

    // ---- Riding beside the target.
    void FollowTarget();
    engine::Vec3 ChooseSide(const Vehicle& target); // returns the nearer place beside it
    bool CanMoveTowardsTarget() const;
    void MoveTowardsTarget(engine::Vec3 place, float strength);
    void MatchSpeed(const Vehicle& target);
    void EvadeFromTarget();
    void ChooseEvasion();
    void MoveAway();
    void RideBesideHolder();
    void GoAlongWith(const Vehicle& holder, engine::Vec3 own, engine::Vec3 wanted);
    void UpdateVehicleMeeleTimer();

    float m_vehicleTargetSqrDistance = 0;
    float m_lockCoolDownTimer = 0; // seconds, as all timers here
    bool m_kickCooldownActive = false;
    float m_evadeCountdownTimer = 0, m_boostUsageCooldownTimer = 0;
    EVADE_STATES m_evadeStates = EVADE_STATES::eBREKE;
    float m_closedLockTimerWithPlayer = 0;
};
