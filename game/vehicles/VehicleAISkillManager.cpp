#include "VehicleAISkillManager.h"

void VehicleAISkillManager::Init(Vehicle& vehicle, VEHICLE_SKILL_TYPE aiSkillSet) {
    m_vehicle = &vehicle;
    m_aiSkillSet = aiSkillSet;
}
