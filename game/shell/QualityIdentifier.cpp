#include "QualityIdentifier.h"

#include "engine/platform/Device.h"

namespace {
constexpr int EnoughMegabytes = 3500;
} // namespace

// Without a window there is nothing to draw, and so no slow graphics.
void QualityControl::QualityIdentifier::Initialize() {
    const engine::Device& device = engine::GetDevice();
    const bool drawsSlowly = !device.graphics.empty() && !device.hasFastGraphics;
    QualityLevel = device.memoryMegabytes < EnoughMegabytes ? 0 : drawsSlowly ? 2 : 5;
}
