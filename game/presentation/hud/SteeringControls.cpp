#include "SteeringControls.h"

#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/interface/Rect.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/VehicleInputManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(DPad)
REGISTER_COMPONENT(TiltControls)

namespace {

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
    const Vec2 middle = dPad->GetWorldPosition(), half = dPad->GetSize() * 0.5f;
    for (const Touch& touch : Input::Get().GetTouches()) {
        const Vec2 way = touch.position - middle;
        const bool isOver = std::abs(way.x) <= half.x && std::abs(way.y) <= half.y;
        if (touch.phase == Touch::Phase::Began && isOver && dPadTouchIndex == NoFinger) dPadTouchIndex = touch.finger;
        if (touch.finger != dPadTouchIndex) continue;
        if (touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled) dPadTouchIndex = NoFinger;
        dPadOverlay->SetWorldPosition(touch.position);
        input->m_horizontalContrlValue = std::clamp(way.x / half.x, -1.0f, 1.0f);
    }
    if (dPadTouchIndex != NoFinger) return;
    dPadOverlay->m_position = m_rest;
    input->m_horizontalContrlValue = MoveToward(input->m_horizontalContrlValue, 0, ReturnStep);
}

void TiltControls::OnFrame() {
    if (VehicleInputManager* input = FindInput())
        input->m_horizontalContrlValue = std::clamp(Input::Get().GetAcceleration().x * TiltFactor, -MostTilt, MostTilt);
}
