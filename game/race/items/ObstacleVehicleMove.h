#pragma once
// Traffic that belongs to a track: it sets off by itself once the race is ready, and jumps ahead again as soon as the
// player has left it behind.
#include "ObstacleVehicle.h"

class ObstacleVehicleMove : public ObstacleVehicle {
public:
    bool m_isReverseTrack = false; // it drives against the race
    // Random checkpoints ahead of the player where it appears, and behind him where it jumps. Max is excluded.
    int m_spawnCPOffsetFromPlayerMinRange = 14, m_spawnCPOffsetFromPlayerMaxRange = 30;
    int m_resetCPOffsetFromPlayerMinRange = 4, m_resetCPOffsetFromPlayerMaxRange = 8;

    void Initialize();

    void OnEnable() override;
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    void JumpAhead();
    void ChooseLane(float time);
    void OnRacePause();
    void OnRaceResume();

    int m_resetCPOffsetFromPlayer = 0;
    float m_laneTimer = 0, m_margin = 8; // metres that it stays away from the road's edge
};
