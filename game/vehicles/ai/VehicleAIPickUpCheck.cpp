/*
 * Looks for a pickup on the road over the current checkpoint and the next two, and returns a point
 * in the same lane at the drive point's checkpoint, or nothing.
 */
#include "VehicleAIPickUpCheck.h"

#include "VehicleAISkillManager.h"
#include "engine/core/Object.h"
#include "game/race/CheckPoint.h"
#include "game/race/items/PickUps.h"
#include "game/vehicles/Vehicle.h"

#include <glm/geometric.hpp>

using namespace engine;

namespace {
constexpr int CheckPointsSeen = 3;
}

// The first one, unless one in front is nearer.
std::optional<Vec3> VehicleAIPickUpCheck::CheckForItem() {
    if (!m_vehicle.VEHICLE_AI_SKILL_MANAGER->m_skillSetResults.m_canCollectPickUp) return {};
    std::optional<float> chosen; // its place across the road
    float distance = 0;
    const CheckPoint* checkPoint = &GetCurrentCP();
    for (int i = 0; i < CheckPointsSeen; ++i, checkPoint = checkPoint->m_next.front())
        for (const auto& pickUp : checkPoint->m_allPickUpsOnCheckPoint) {
            if (!pickUp->m_isOnRoad) continue;
            const Vec3 place = pickUp->GetObject().GetWorldPose().position, way = place - m_vehicle.GetPosition();
            const float square = glm::dot(way, way);
            // While nothing is chosen neither test applies, so even a pickup behind the bike
            // stands until a nearer one in front replaces it.
            if (chosen && (square >= distance || !IsInFront(place))) continue;
            // Measured against the pickup's own checkpoint, so that the lane still fits after a
            // bend.
            chosen = checkPoint->m_verticlePlane.Distance(place);
            distance = square;
        }
    if (!chosen) return {};
    const Pose aim = GetDrivePointCP().m_cpTranform;
    return aim.position + aim.Right() * *chosen;
}
