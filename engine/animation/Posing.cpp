#include "Posing.h"

#include "engine/core/Object.h"
#include "engine/core/World.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

Reach SolveTwoBones(Vec3 root, Vec3 aim, Vec3 bend, float upper, float lower) {
    const Vec3 toAim = aim - root;
    const Vec3 along = glm::length(toAim) > 1e-5f ? glm::normalize(toAim) : Vec3(0, -1, 0);
    const float reach = std::clamp(glm::length(toAim), std::abs(upper - lower), upper + lower);
    // Law of cosines: how far the middle joint is along the way, and how far beside it.
    const float ahead = reach > 1e-5f ? (upper * upper - lower * lower + reach * reach) / (2 * reach) : 0;
    const float beside = std::sqrt(std::max(0.0f, upper * upper - ahead * ahead));
    Vec3 side = Normalise(bend - along * glm::dot(bend, along));
    if (side == Vec3(0)) side = Normalise(glm::cross(along, std::abs(along.x) < 0.9f ? Vec3(1, 0, 0) : Vec3(0, 0, 1)));
    return {root + along * ahead + side * beside, root + along * reach};
}

Pose Posing::GetAim(Effector effector, const Pose& now) const {
    const Goal& goal = m_goals[static_cast<std::size_t>(effector)];
    if (!goal.target) return now;
    const Pose target = goal.target->GetWorldPose();
    return {Lerp(now.position, target.position + goal.offset, goal.positionWeight * m_weight),
            LerpRotation(now.rotation, target.rotation, goal.rotationWeight * m_weight), now.scale};
}

void Posing::Solve() {
    m_solvedFrame = GetWorld().m_frame;
    if (m_apply && m_weight > 0) m_apply(*this);
}

void Posing::OnLateFrame() {
    if (m_solvedFrame != GetWorld().m_frame) Solve();
}

} // namespace engine
