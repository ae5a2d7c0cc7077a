#pragma once
// Lets the picture of the Image beside it drift by, again and again.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class UIImageScroll : public engine::Component {
public:
    float xSpeed = 0.01f, ySpeed = 0; // parts of the picture in a sixtieth of a second
    FIELDS(xSpeed, ySpeed)
    void OnFrame() override;
};
