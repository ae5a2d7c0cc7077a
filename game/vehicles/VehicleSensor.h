#pragma once
// Knows on which checkpoint the bike is, and counts its laps.
#include "VehicleFunction.h"

class CheckPoint;

class VehicleSensor : public VehicleFunction {
public:
    void FixedUpdate() override;
    // Moves the bike's checkpoint ahead for a respawn: never past the finish, and on past those that allow no respawn.
    void IncrementCPByCount(int counter);
    void LapCountIncremented();
    void OnCheckPointChange(int cpChangeOffset); // signed steps
    bool IsPlayerBehindGroupTarget() const;

private:
    void MoveAhead(int steps);
    void MoveBack(int steps);
    void OnPlayerChange(int cpChangeOffset);
    CheckPoint& GetLapCheckPoint() const;

    float m_outsideCPTimer = 0;
};
