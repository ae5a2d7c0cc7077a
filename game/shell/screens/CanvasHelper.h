#pragma once
// Keeps a rectangle that fills its canvas clear of notches and rounded corners: that of its own object, until another
// is registered.
#include "engine/core/Component.h"
#include "engine/interface/Rect.h"

class CanvasHelper : public engine::Component {
public:
    static inline engine::Event<> OnResolutionOrOrientationChanged;

    void RegisterScreenForSafeArea(engine::Rect* a_rectTrans); // null: none

    void OnCreate() override;
    void OnFrame() override;

private:
    void Fit();

    engine::Ref<engine::Rect> safeAreaTransform;
    engine::Box lastSafeArea;
    engine::Vec2 lastResolution{0};
};
