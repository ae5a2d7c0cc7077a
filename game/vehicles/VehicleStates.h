#pragma once
// What a bike does in each of its states.
#include "IVehicleStateInterface.h"
#include "VehicleEnums.h"

#include <array>
#include <memory>

class Vehicle;
class VehicleUpdater;

// By VEHICLE_STATE; those that are never requested have none.
std::array<std::unique_ptr<IVehicleStateInterface>, 12> MakeVehicleStates(VehicleUpdater& vehicleUpdater);

class VehicleState : public IVehicleStateInterface {
public:
    explicit VehicleState(VehicleUpdater& vehicleUpdater) : m_vehicleUpdater(vehicleUpdater) {}

protected:
    Vehicle& GetVehicle() const;
    void ResetSmoke(float forward = 0) const; // the smoke of a damaged bike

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
    void TakeRequests();
    void UpdateSmoke();
};

// Back on the track a little later, some checkpoints ahead.
class VehicleStateBikeReset : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override;

private:
    void PutBack();
    float m_resetTimer = 0;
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
    void Initialise() override {}
    void FixedUpdate() override {}
};

class VehicleStateHide : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override {}
};

class VehicleStateShow : public VehicleState {
public:
    using VehicleState::VehicleState;
    void Initialise() override;
    void FixedUpdate() override;
};
