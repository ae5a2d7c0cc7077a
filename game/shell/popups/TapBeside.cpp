#include "TapBeside.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"

using namespace engine;

REGISTER_COMPONENT(TapBeside)

void TapBeside::OnEnable() { m_openedAt = GetWorld().m_time; }

// An earlier tap was meant for what was there before.
void TapBeside::Close() {
    if (m_cross->CanBePressed() && GetWorld().m_time > m_openedAt + DoublePress) m_cross->Click();
}
