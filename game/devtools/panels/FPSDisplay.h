#pragma once
// Shows the smoothed frame time: "16.7 ms (60 fps)".
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class FPSDisplay : public engine::Component {
public:
    engine::Ref<engine::Label> fpsDisplay;
    FIELDS(fpsDisplay)
    float deltaTime = 0; // seconds
    void OnFrame() override;

private:
    double m_before = 0; // real time
};
