#include "TapBeside.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

using namespace engine;

REGISTER_COMPONENT(TapBeside)

namespace {
constexpr double FirstLook = 0.4; // seconds without effect: such an early tap was meant for what was there before
}

void TapBeside::OnEnable() { m_openedAt = GetWorld().m_time; }

void TapBeside::Close() {
    if (m_cross->CanBePressed() && GetWorld().m_time > m_openedAt + FirstLook) m_cross->Click();
}
