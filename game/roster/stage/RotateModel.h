#pragma once
// Turns its object slowly.
#include "engine/core/Component.h"

class RotateModel : public engine::Component {
public:
    void OnFrame() override;
};
