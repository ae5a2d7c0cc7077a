#pragma once
// Steering by a value instead of buttons; the bike listens to it under eTILT_CONTROL.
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
    void OnFrame() override;

private:
    static constexpr int NoFinger = -1000;
    int dPadTouchIndex = NoFinger;
    engine::Vec2 m_rest{0}; // the knob's own place
};

// Leaning the device steers.
class TiltControls : public engine::Component {
public:
    void OnFrame() override;
};
