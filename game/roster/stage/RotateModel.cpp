/*
 * Adds a small turn about the object's own vertical axis on each frame, scaled by the frame's
 * length so that the speed does not depend on the frame rate.
 */
#include "RotateModel.h"

#include "engine/core/Maths.h"
#include "engine/core/World.h"

using namespace engine;

namespace {
// A full turn takes 360 / 1.8 = 200 seconds.
constexpr float DegreesPerSecond = 1.8f;
} // namespace

void RotateModel::OnFrame() {
    Quat& rotation = GetObject().m_local.rotation;
    rotation = rotation * AngleAxis(DegreesPerSecond * GetWorld().m_frameSeconds, {0, 1, 0});
}
