#pragma once
// What a bike does in each of its states.
#include "IVehicleStateInterface.h"
#include "VehicleEnums.h"
#include "engine/core/Life.h"

#include <array>
#include <memory>

class CheckPoint;
class Vehicle;
class VehicleUpdater;

// By VEHICLE_STATE; null for those that no bike ever enters.
std::array<std::unique_ptr<IVehicleStateInterface>, 12> MakeVehicleStates(VehicleUpdater& vehicleUpdater);

class VehicleState : public IVehicleStateInterface {
public:
    explicit VehicleState(VehicleUpdater& vehicleUpdater) : m_vehicleUpdater(vehicleUpdater) {}

protected:
    Vehicle& GetVehicle() const;
    void ResetSmoke(float forward = 0) const; // the smoke of a damaged bike
    void KeepAboveRoad() const;               // a fast wreck could pass through it

    VehicleUpdater& m_vehicleUpdater;
};

class VehicleStateCountDown : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override;
};

class VehicleStateBurnOut : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override;
};

class VehicleStateRacePlay : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override;

private:
    void UpdateSideOfRoad();
    void UpdateVehVehColOff();
    bool IsSomethingNear() const;
    void TakeAIInput();
    void TakePlayerInput();
    void UpdateSmoke();
};

// Out of the race for a moment, then back on the track some checkpoints ahead.
class VehicleStateOffTrack : public VehicleState {
public:
    using VehicleState::VehicleState;

protected:
    void LeaveRace(); // what resets and falls have in common
    void CountLapTime() const;
    void ComeBack(int checkPointsAhead);
    void GoOnRacing();

    void Restore(); // undoes a fall or reset

private:
    void PutBack();
    void PutBackForAnimation();
};

class VehicleStateBikeReset : public VehicleStateOffTrack {
public:
    using VehicleStateOffTrack::VehicleStateOffTrack;
    void Initialise() override;
    void FixedUpdate() override;

private:
    float m_resetTimer = 0;
};

// The bike topples over and slides on.
class VehicleStateBikeFall : public VehicleStateOffTrack {
public:
    using VehicleStateOffTrack::VehicleStateOffTrack;
    void Initialise() override;
    void FixedUpdate() override;

private:
    void KeepOnRoad();
    engine::Ref<CheckPoint> m_place; // where the wreck is; in the race it stays where it fell
    float m_bikeFallTimer = 0;       // runs once the rider is off
};

// An animation shows how the player's bike comes back.
class VehicleStateBikeRespawn : public VehicleStateOffTrack {
public:
    using VehicleStateOffTrack::VehicleStateOffTrack;
    void Initialise() override;
    void FixedUpdate() override;
};

class VehicleStateRaceComplete : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override;
};

class VehicleStateRaceEliminated : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override;
};

class VehicleStateHide : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override {}
};

class VehicleStateShow : public VehicleStateOffTrack { // the bike may have been hidden as a wreck
public:
    using VehicleStateOffTrack::VehicleStateOffTrack;
    void Initialise() override;
    void FixedUpdate() override;
};
