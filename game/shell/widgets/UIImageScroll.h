#pragma once
// Scrolls the picture of its object's Image endlessly.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class UIImageScroll : public engine::Component {
public:
    float xSpeed = 0.01f, ySpeed = 0; // pictures per sixtieth of a second
    FIELDS(xSpeed, ySpeed)
    void OnFrame() override;
};
