#include "RectZoomController.h"

#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/interface/Layouts.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(RectZoomController)

void RectZoomController::Init() {
    m_zoomRect->m_scale = Vec2(1);
    m_zoomRect->SetPivot(Vec2(0.5f));
}

void RectZoomController::HandleMouse() {
    const float wheel = Input::Get().GetWheel();
    SetPinching(wheel != 0);
    if (wheel != 0) Zoom(Input::Get().GetPointer(), m_zoomSpeedMouse * wheel);
}

void RectZoomController::HandleTouch() {
    const auto& touches = Input::Get().GetTouches();
    SetPinching(touches.size() == 2);
    if (touches.size() != 2) return;
    const Vec2 apart = touches[1].position - touches[0].position;
    const Vec2 apartBefore = apart - (touches[1].change - touches[0].change);
    Zoom((touches[0].position + touches[1].position) * 0.5f,
         m_zoomSpeedTouch * (glm::length(apart) - glm::length(apartBefore)));
}

void RectZoomController::SetPinching(bool isOn) { m_scrollRect->m_isHorizontal = m_scrollRect->m_isVertical = !isOn; }

void RectZoomController::Zoom(Vec2 canvasPoint, float change) {
    Rect& rect = *m_zoomRect;
    rect.SetPivot(rect.m_pivot + rect.ToLocal(canvasPoint) / rect.GetSize());
    rect.m_scale = glm::clamp(rect.m_scale + change, m_zoomMin, m_zoomMax);
}
