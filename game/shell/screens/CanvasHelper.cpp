#include "CanvasHelper.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"

using namespace engine;

REGISTER_COMPONENT(CanvasHelper)

namespace {
Vec2 CanvasSize() { return {Canvas::Width(), Canvas::Height()}; }
} // namespace

void CanvasHelper::OnCreate() {
    lastResolution = CanvasSize();
    RegisterScreenForSafeArea(GetObject().Get<Rect>());
}

void CanvasHelper::RegisterScreenForSafeArea(Rect* a_rectTrans) {
    safeAreaTransform = a_rectTrans;
    Fit();
}

void CanvasHelper::Fit() {
    lastSafeArea = Canvas::SafeArea();
    if (!safeAreaTransform) return;
    safeAreaTransform->m_anchorMin = lastSafeArea.low / CanvasSize();
    safeAreaTransform->m_anchorMax = lastSafeArea.high / CanvasSize();
}

void CanvasHelper::OnFrame() {
    if (Canvas::SafeArea() != lastSafeArea) Fit();
    if (std::exchange(lastResolution, CanvasSize()) != CanvasSize()) OnResolutionOrOrientationChanged.Raise();
}
