#include "FPS.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

REGISTER_COMPONENT(FPS)

void FPS::OnCreate() {
    FPS_VALUE = 0;
    m_secondEnd = GetWorld().m_realTime + 1;
}

void FPS::OnFrame() {
    ++m_count;
    const double now = GetWorld().m_realTime;
    if (now < m_secondEnd) return;
    FPS_VALUE = std::exchange(m_count, 0);
    m_secondEnd = now + 1;
}
