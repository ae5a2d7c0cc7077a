#pragma once
// Steering by a value, which the bike uses only under eTILT_CONTROL. Otherwise the pad acts as the two steer buttons.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"

namespace engine {
class Rect;
}

// A pad whose knob follows the finger that first touched it.
class DPad : public engine::Component {
public:
    engine::Ref<engine::Rect> dPad, dPadOverlay;
    FIELDS(dPad, dPadOverlay)

    void OnStart() override;
    void OnEnable() override { m_isNew = true; }
    void OnFrame() override;
    void OnDisable() override; // lets go: nobody tells it of fingers that leave during a pause

private:
    void PressTo(int side);
    static constexpr int NoFinger = -1000;
    int dPadTouchIndex = NoFinger;
    engine::Vec2 m_rest{0}; // the knob's own place
    int m_side = 0;         // the steer button that it presses: -1 is left
    bool m_isNew = true;    // takes fingers that have lain on it since before a pause
};

// Leaning the device steers.
class TiltControls : public engine::Component {
public:
    void OnFrame() override;
};
