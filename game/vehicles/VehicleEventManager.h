#pragma once
// The events of one bike, for its rider; those of the player's bike also for cameras, feedback and challenges.
#include "engine/core/Event.h"

class CheckPoint;
class PickUps;
class Vehicle;

class VehicleEventManager {
public:
    void Init(Vehicle* vehicle) { m_vehicle = vehicle; }

    engine::Event<> RampJumpStart, RampJumpLand;
    engine::Event<> BoostStart, BoostRampJump, BoostStop;
    engine::Event<> BrakeStart, BrakeStop; // the player's brake
    engine::Event<> VehicleReset, VehicleSpin, VehicleFall;
    engine::Event<> TargetRangeEnter, TargetRangeExit;
    engine::Event<> CombatMediumRangeEnter, CombatMediumRangeExit;
    engine::Event<> CombatMeleeRangeEnter, CombatMeleeRangeExit;
    engine::Event<> ClosedRangeAbilityHitOnPlayer;
    engine::Event<> DriftStart, DriftEnd;
    engine::Event<> RespawnAnimStart, RespawnAnimCameraEnd;
    engine::Event<int> LapCompleted; // the new lap count; the player's bike only
    engine::Event<bool> IsInDriftZone;
    engine::Event<PickUps*> PickUpCollected;
    engine::Event<CheckPoint*> CheckPointChanged; // the new one

    void OnRampJumpStart() { RampJumpStart.Raise(); }
    void OnRampJumpLand() { RampJumpLand.Raise(); }
    void OnBoostStart() { BoostStart.Raise(); }
    void OnBoostRampJump() { BoostRampJump.Raise(); }
    void OnBoostStop() { BoostStop.Raise(); }
    void OnBrakeStart() { BrakeStart.Raise(); }
    void OnBrakeStop() { BrakeStop.Raise(); }
    void OnVehicleReset() { VehicleReset.Raise(); }
    void OnVehicleSpin() { VehicleSpin.Raise(); }
    void OnVehicleFall() { VehicleFall.Raise(); }
    void OnTargetRangeEnter() { TargetRangeEnter.Raise(); }
    void OnTargetRangeExit() { TargetRangeExit.Raise(); }
    void OnCombatMediumRangeEnter() { CombatMediumRangeEnter.Raise(); }
    void OnCombatMediumRangeExit() { CombatMediumRangeExit.Raise(); }
    void OnCombatMeleeRangeEnter() { CombatMeleeRangeEnter.Raise(); }
    void OnCombatMeleeRangeExit() { CombatMeleeRangeExit.Raise(); }
    void OnClosedRangeAbilityHitOnPlayer() { ClosedRangeAbilityHitOnPlayer.Raise(); }
    void OnDriftStart() { DriftStart.Raise(); }
    void OnDriftEnd() { DriftEnd.Raise(); }
    void OnRespawnAnimStart() { RespawnAnimStart.Raise(); }
    void OnRespawnAnimCameraEnd() { RespawnAnimCameraEnd.Raise(); }
    void OnLapCompleted(int lapCount) { LapCompleted.Raise(lapCount); }
    void OnPickUpCollected(PickUps* pickUp) { PickUpCollected.Raise(pickUp); }
    void OnCheckPointChanged(CheckPoint* checkPoint) { CheckPointChanged.Raise(checkPoint); }

    Vehicle* m_vehicle = nullptr;
};
