/*
 * Turns the camera's parent about the vertical axis by the sideways movement of the pointer.
 * Pressing notes where the pointer is, each frame of the drag adds the movement since the last
 * one, and after release the angle steps back to 0. The angle is read from the parent on each
 * frame and not stored here, so a turn made elsewhere is carried on from where it stands.
 */
#include "StageTurner.h"

#include "CenterBikeHandler.h"
#include "MainMenu3dController.h"
#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"

#include <algorithm>
#include <cmath>
#include <utility>

using namespace engine;

REGISTER_COMPONENT(StageTurner)

namespace {

constexpr float DegreesPerUnit = 0.25f; // of a drag
constexpr float MostRight = 40, MostLeft = -75;
constexpr float HomewardStep = 0.5f; // degrees a frame

} // namespace

void StageTurner::OnPointerDown() {
    m_isPointerDown = true;
    m_firstPos = m_lastPos = Input::Get().GetPointer().x;
}

// A tap without a drag is meant for the superstar.
void StageTurner::OnPointerUp() {
    constexpr float MostOfTap = 12;
    // The exchange ends the drag and tells whether one had begun here, so a release without a
    // press does nothing.
    if (std::exchange(m_isPointerDown, false) && std::abs(Input::Get().GetPointer().x - m_firstPos) < MostOfTap)
        CenterBikeHandler::instance()->Touch();
}

// A drag must not go on when the component is enabled again, as the release may have been missed
// meanwhile.
void StageTurner::OnDisable() { m_isPointerDown = false; }

void StageTurner::OnFrame() {
    const auto& stage = MainMenu3dController::Instance;
    if (!stage) return;
    // The limits and the way back to 0 need a signed angle, hence the wrapping.
    float angle = WrapAngle(ToEuler(stage->m_cameraParentObject->m_local.rotation).y);
    if (m_isPointerDown) {
        const float pointer = Input::Get().GetPointer().x;
        // The exchange keeps this frame's position for the next. A move of 100 units adds 25
        // degrees, so from 30 the angle stops at 40.
        angle = std::clamp(angle + (pointer - std::exchange(m_lastPos, pointer)) * DegreesPerUnit, MostLeft, MostRight);
    } else {
        if (angle == 0) return;
        angle = MoveToward(angle, 0, HomewardStep);
    }
    stage->m_cameraParentObject->m_local.rotation = FromEuler({0, angle, 0});
}
