#include "SteeringControls.h"

#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/interface/Rect.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/VehicleInputManager.h"

#include <algorithm>
#include <utility>

using namespace engine;

REGISTER_COMPONENT(DPad)
REGISTER_COMPONENT(TiltControls)

namespace {

constexpr float Middle = 0.12f;     // part of the pad's half width that steers to no side
constexpr float ReturnStep = 0.05f; // of the steering, each frame
constexpr float TiltFactor = 4, MostTilt = 0.75f;

VehicleInputManager* FindInput() {
    const AllVehicleManager* race = AllVehicleManager::SharedInstance();
    return race ? race->m_playerInputManager.Get() : nullptr;
}

} // namespace

void DPad::OnStart() { m_rest = dPadOverlay->m_position; }

void DPad::OnFrame() {
    VehicleInputManager* input = FindInput();
    if (!input) return;
    const Vec2 middle = dPad->GetWorldBox().Centre(), half = dPad->GetSize() * 0.5f;
    const Touch::Phase latest = std::exchange(m_isNew, false) ? Touch::Phase::Stationary : Touch::Phase::Began;
    for (const Touch& touch : Input::Get().GetTouches()) {
        const Vec2 way = touch.position - middle;
        const bool isOver = std::abs(way.x) <= half.x && std::abs(way.y) <= half.y;
        if (touch.phase <= latest && isOver && dPadTouchIndex == NoFinger) dPadTouchIndex = touch.finger;
        if (touch.finger != dPadTouchIndex) continue;
        if (touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled) dPadTouchIndex = NoFinger;
        dPadOverlay->SetWorldPosition(middle + Vec2(std::clamp(way.x, -half.x, half.x), 0));
        input->m_horizontalContrlValue = std::clamp(way.x / half.x, -1.0f, 1.0f);
    }
    const bool isHeld = dPadTouchIndex != NoFinger;
    const float value = input->m_horizontalContrlValue;
    PressTo(!isHeld || std::abs(value) < Middle ? 0 : value > 0 ? 1 : -1);
    if (isHeld) return;
    dPadOverlay->m_position = m_rest;
    input->m_horizontalContrlValue = MoveToward(input->m_horizontalContrlValue, 0, ReturnStep);
}

void DPad::OnDisable() {
    dPadTouchIndex = NoFinger;
    if (!FindInput()) return;
    PressTo(0);
    FindInput()->m_horizontalContrlValue = 0;
}

void DPad::PressTo(int side) {
    VehicleInputManager& input = *FindInput();
    const int before = std::exchange(m_side, side);
    if (before < 0 && side >= 0) input.LeftReleased();
    if (before > 0 && side <= 0) input.RightReleased();
    if (side < 0) input.LeftPressed(); // again each frame: a fall releases both
    if (side > 0) input.RightPressed();
}

void TiltControls::OnFrame() {
    if (VehicleInputManager* input = FindInput())
        input->m_horizontalContrlValue = std::clamp(Input::Get().GetAcceleration().x * TiltFactor, -MostTilt, MostTilt);
}
