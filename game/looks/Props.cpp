#include "Props.h"

#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

#include <cmath>

using namespace engine;

namespace {
constexpr double SecondsAPicture = 0.4;
constexpr float MovePart = 0.01f; // of the way, each frame
} // namespace

void CrowdAnimationController::OnEnable() {
    mIsAnimationStart = mIsChearUp = true;
    StartRoutine(StartCrowdAnim());
}

Routine CrowdAnimationController::StartCrowdAnim() {
    while (mIsAnimationStart) {
        co_await Seconds(SecondsAPicture);
        CrowdMat1->m_material.offset.y = mIsChearUp ? 0 : 0.25f;
        CrowdMat2->m_material.offset.y = mIsChearUp ? 0.5f : 0.75f;
        mIsChearUp = !mIsChearUp;
        co_await NextFrame();
    }
}

void UVTiling::OnFrame() {
    MeshRenderer* renderer = GetObject().Get<MeshRenderer>();
    if (!renderer) return;
    Vec2& offset = renderer->m_material.offset;
    offset += Vec2(xSpeed, ySpeed) * GetWorld().m_frameSeconds;
    offset -= glm::floor(offset); // a large one would blur the picture
}

bool Move::V3Equal(Vec3 a, Vec3 b) const { return glm::dot(a - b, a - b) < accuracy; }

void Move::OnFrame() {
    if (points.empty() || orients.empty()) return;
    Pose pose = GetObject().GetWorldPose();
    if (V3Equal(pose.position, points[indexp])) {
        indexp = (indexp + 1) % points.size();
        indexo = (indexo + 1) % orients.size();
    }
    pose.position = Lerp(pose.position, points[indexp], MovePart);
    pose.rotation = LerpRotation(pose.rotation, FromEuler(orients[indexo]), MovePart);
    GetObject().SetWorldPose(pose);
}

void WindmillRotate::OnFrame() {
    Quat& rotation = GetObject().m_local.rotation;
    rotation = glm::normalize(rotation * FromEuler(m_turn));
}
