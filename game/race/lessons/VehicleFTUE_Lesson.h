#pragma once
// One lesson: waits for its moment, pauses the race and asks the player to press a button.
#include "VEHICLE_FTUE_STATES.h"
#include "engine/core/Life.h"
#include "game/vehicles/IVehicleStateInterface.h"

class AllVehicleManager;
class Vehicle;
namespace Vask_Combat {
class Character;
}

class VehicleFTUE_Lesson : public IVehicleStateInterface, public engine::Living {
public:
    explicit VehicleFTUE_Lesson(AllVehicleManager& race);
    void Initialise() override;
    void FixedUpdate() final;
    virtual VEHICLE_FTUE_STATES GetState() const = 0;
    bool IsAsking() const { return m_isAsking; }
    Vehicle* GetOpponent() const { return m_aiVehicle; }

protected:
    virtual void Step() = 0;
    virtual void Perform() = 0;             // what the player is asked for
    virtual void OnUIActionPerformed() = 0; // he has done it

    // Pauses the race until then. In a league trial nothing tells the player what to press: the race goes on, and after
    // a while the lesson does it for him.
    void Ask();
    bool IsWaiting() const { return m_isAsking || m_patience > 0; } // for the answer

    void ShowOpponent(); // and nobody else: he comes from behind
    void BringOpponentAlongside();
    void PaceOpponent(); // keeps it near the player
    void SetPace(float rubberBandSpeed);
    int FindLead() const; // of the opponent, in checkpoints
    Vask_Combat::Character& GetRider() const;
    Vask_Combat::Character& GetOpposingRider() const;
    void SetHype(int ability, float percent);
    void LetThemPunch(bool isOn);
    float StepTime() const;

    AllVehicleManager& m_allVehicleManager;
    engine::Ref<Vehicle> m_playerVehicle, m_aiVehicle;

private:
    void Answer();
    void PutOpponentBehind(); // where he catches up
    bool m_isAsking = false;
    float m_patience = 0; // seconds that are left to the player of a league trial
};
