#pragma once
// How well the AI rider of one bike drives: better the farther it is behind its group's target, worse ahead of it.
#include "SkillSetResults.h"

class Vehicle;
struct AISkillSet;

class VehicleAISkillManager {
public:
    void Init(Vehicle& vehicle, VEHICLE_SKILL_TYPE aiSkillSet);
    void UpdateAISkillSet();
    void UpdateVehicleSkillAfterRaceComplete();
    void UpdateVehicleSkillForFTUE(float rubberBandSpeed);

    Vehicle* m_vehicle = nullptr;
    VEHICLE_SKILL_TYPE m_aiSkillSet = VEHICLE_SKILL_TYPE::eBEST;
    SkillSetResults m_skillSetResults;

private:
    VEHICLE_SKILL_TYPE UpdateSkillValue();
    void ChangeAISkillSetValues();
    float GetRubberBandSpeed() const;
    void ApplyAISkillValues();
};
