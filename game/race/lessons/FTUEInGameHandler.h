#pragma once
// Reports the stage that is reached within the tutorial race, when its last lesson begins.
#include "engine/core/Component.h"

class FTUEInGameHandler : public engine::Component {
public:
    static inline engine::Ref<FTUEInGameHandler> Instance;
    void SetStatus(int stage);
    void OnCreate() override;
};
