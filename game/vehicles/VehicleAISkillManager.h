#pragma once
// How well the AI rider of one bike drives.
#include "SkillSetResults.h"

class Vehicle;

class VehicleAISkillManager {
public:
    void Init(Vehicle& vehicle, VEHICLE_SKILL_TYPE aiSkillSet);
    void UpdateAISkillSet() {}
    void UpdateVehicleSkillAfterRaceComplete() {}

    Vehicle* m_vehicle = nullptr;
    VEHICLE_SKILL_TYPE m_aiSkillSet = VEHICLE_SKILL_TYPE::eBEST;
    SkillSetResults m_skillSetResults;
};
