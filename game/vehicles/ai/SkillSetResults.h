#pragma once
// What the AI rider of one bike has decided to do.
#include "game/vehicles/VehicleEnums.h"

struct SkillSetResults {
    VEHICLE_SKILL_TYPE m_skillType = VEHICLE_SKILL_TYPE::eBEST; // the level that it was rolled from
    PATH_FOLLOW_TYPE m_pathfollowType = PATH_FOLLOW_TYPE::eFollowOffset;
    bool m_canUseBoostBest = true, m_canUseBoostWorst = false;
    bool m_canDodgeObstacle = true, m_canCollectPickUp = true;
    bool m_canTurnFast = true;
    float m_rubbertBandSpeed = 0; // added to its top speed
};
