#pragma once
// A bike that is struck tips away and swings back.
#include "engine/core/Component.h"

// Swings back and forth about zero after a push.
struct Wobble {
    float hertz = 2.2f, damping = 0.22f, value = 0, speed = 0;
    void Step(float seconds);
};

class BikeSway : public engine::Component { // on the object that swings, with bike and rider below it
public:
    void Push(float sideways); // metres a second, to the right
    void OnFrame() override;

private:
    Wobble m_roll; // degrees
};
