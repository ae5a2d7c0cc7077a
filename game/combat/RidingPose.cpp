#include "RidingPose.h"

#include "engine/core/World.h"
#include "game/presentation/looks/RiderLook.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

void RidingPose::OnLateFrame() {
    constexpr float FullLean = 25, Quickness = 8; // degrees of the bike; a second
    const float part = GetWorld().m_frameSeconds * Quickness;
    m_lean = Lerp(m_lean, std::clamp(m_vehicle->mMovement.leanAngle / FullLean, -1.0f, 1.0f), part);
    m_crouch = Lerp(m_crouch, Clamp01(m_vehicle->pSpeedRatio), part * 0.3f);
    ApplyPose(*m_model, m_superstar, RiderPoses::Leaning(RiderPoses::Riding(m_bike, m_crouch), m_lean));
}
