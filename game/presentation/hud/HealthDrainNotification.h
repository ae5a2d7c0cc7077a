#pragma once
// A notice that springs up when it is shown, and shrinks away by itself.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class HealthDrainNotification : public engine::Component {
public:
    float animSpeed = 1; // seconds that it takes to grow
    FIELDS(animSpeed)
    void OnEnable() override;
    void OnDisable() override;

private:
    void Shrink();
};
