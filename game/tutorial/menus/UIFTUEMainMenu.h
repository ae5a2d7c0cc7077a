#pragma once
// Points at one control of the menus: it stands out above a veil that keeps fingers off the rest. The control stays in
// its place all the while, so that nothing has to be put back.
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace engine {
class CanvasLayer;
class Control;
class Rect;
class Shape;
} // namespace engine

enum class eArrowDirection : int { topLeft, topRight, bottomleft, bottomRight }; // of the control

class UIFTUEMainMenu : public engine::Component {
public:
    engine::Ref<engine::CanvasLayer> m_veil, m_layerAbove;
    engine::Ref<engine::Rect> m_arrow;
    engine::Ref<engine::Shape> m_ring; // goes out from the control like a wave
    FIELDS(m_veil, m_layerAbove, m_arrow, m_ring)

    engine::Ref<engine::Control> m_temp; // the one that is pointed at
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
    double m_time = 0; // since it points at this one
};
