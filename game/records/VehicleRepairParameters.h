#pragma once
// How a race wears a bike down, and how a worn bike races.
#include "engine/core/Fields.h"

// In bike health points.
struct VehicleRepairDamageParameters {
    float m_enteringRace = 1;
    float m_collBreakableObs = 2;
    float m_collNonBreakableObs = 4;
    float m_knockDown = 5;
    FIELDS(m_enteringRace, m_collBreakableObs, m_collNonBreakableObs, m_knockDown)
};

// One band of bike health, both ends included.
struct VehicleRepairIngameParams {
    float m_healthMinPerc = 0;
    float m_healthMaxPerc = 0;
    float m_maxSpeed = 0;
    float m_vehicleAccMul = 0.1f;
    float m_newPhysicsSteerLerpResetTime = 0;
    bool m_enableDmageSmokeEffect = false;
    float m_smokePosBikeSpeedMaxValue = 85; // the smoke moves forward with speed: 0 to this
    float m_smokePosForwardMaxValue = 2;    // becomes 0 to this
    bool m_enableBoostDamageEffect = false;
    float m_nos_OFF_IntervalRandomMin = 0.1f; // seconds of each drop-out of the boost
    float m_nos_OFF_IntervalRandomMax = 0.3f;
    float m_nos_ON_IntervalRandomMin = 0.1f; // and of each burst between them
    float m_nos_ON_IntervalRandomMax = 0.3f;
    FIELDS(m_healthMinPerc, m_healthMaxPerc, m_maxSpeed, m_vehicleAccMul, m_newPhysicsSteerLerpResetTime,
           m_enableDmageSmokeEffect, m_smokePosBikeSpeedMaxValue, m_smokePosForwardMaxValue, m_enableBoostDamageEffect,
           m_nos_OFF_IntervalRandomMin, m_nos_OFF_IntervalRandomMax, m_nos_ON_IntervalRandomMin,
           m_nos_ON_IntervalRandomMax)
};
