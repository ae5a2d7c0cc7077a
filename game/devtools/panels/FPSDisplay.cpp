#include "FPSDisplay.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"

using namespace engine;

REGISTER_COMPONENT(FPSDisplay)

void FPSDisplay::OnFrame() {
    constexpr float Part = 0.1f;
    const double now = GetWorld().m_realTime, before = std::exchange(m_before, now);
    if (before == 0) return; // it has just been switched on
    deltaTime += (static_cast<float>(now - before) - deltaTime) * Part;
    if (deltaTime > 0)
        fpsDisplay->SetText(Number(deltaTime * 1000, "0.0") + " ms (" + Number(1 / deltaTime, "0") + " fps)");
}
