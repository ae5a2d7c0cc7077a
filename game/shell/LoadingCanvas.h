#pragma once
// A dark veil with a spinning wheel for waits inside a scene.
#include "engine/core/Component.h"

class LoadingCanvas : public engine::Component {
public:
    static inline engine::Ref<LoadingCanvas> Instance;
    static void ShowLoadingScreen(bool aShow); // nothing happens without an instance

    void OnCreate() override;
};
