#pragma once
// Zooms a rectangle in a scroll view with the wheel or two fingers, about the place they are at. The owner calls
// HandleMouse or HandleTouch in each frame.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"

namespace engine {
class Rect;
class ScrollView;
} // namespace engine

class RectZoomController : public engine::Component {
public:
    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::Rect> m_zoomRect;
    float m_zoomSpeedMouse = 0.1f, m_zoomSpeedTouch = 0.001f; // per step of the wheel, per unit between the fingers
    float m_zoomMin = 1, m_zoomMax = 2;
    FIELDS(m_scrollRect, m_zoomRect, m_zoomSpeedMouse, m_zoomSpeedTouch, m_zoomMin, m_zoomMax)

    void Init(); // back to its full size
    void HandleMouse();
    void HandleTouch();

private:
    void SetPinching(bool isOn);
    void Zoom(engine::Vec2 canvasPoint, float change);
};
