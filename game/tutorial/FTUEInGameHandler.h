#pragma once
// Reports the stage that is reached inside the first race, while the race goes on.
#include "engine/core/Component.h"

struct FTUERewardData;

class FTUEInGameHandler : public engine::Component {
public:
    static inline engine::Ref<FTUEInGameHandler> Instance;

    void SetStatus(int stage);

    void OnCreate() override;
};
