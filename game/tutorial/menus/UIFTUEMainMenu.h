#pragma once
// Points at one control of the menus: raises it above a veil that blocks touches on all others. The control keeps its
// place and its parent, so nothing has to be restored.
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace engine {
class CanvasLayer;
class Control;
class Rect;
class Shape;
} // namespace engine

enum class eArrowDirection : int { topLeft, topRight, bottomleft, bottomRight }; // the control's corner

class UIFTUEMainMenu : public engine::Component {
public:
    engine::Ref<engine::CanvasLayer> m_veil, m_layerAbove;
    engine::Ref<engine::Rect> m_arrow;
    engine::Ref<engine::Shape> m_ring; // spreads from the control again and again
    FIELDS(m_veil, m_layerAbove, m_arrow, m_ring)

    engine::Ref<engine::Control> m_temp; // the control that it points at
    engine::Event<> m_onPressed;

    void ShowFTUE(engine::Control& control, eArrowDirection direction);
    void RemoveExtra(); // points at nothing
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void Press();
    void SetArrow();
    void SetRing();

    eArrowDirection m_direction = eArrowDirection::topLeft;
    engine::Ref<engine::CanvasLayer> m_lift;
    double m_time = 0; // seconds since it points at m_temp
};
