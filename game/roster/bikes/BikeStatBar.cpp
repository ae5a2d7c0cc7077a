#include "BikeStatBar.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(BikeStatBar)

void BikeStatBar::Show(float full, float percentLeft) {
    const float now = full * percentLeft / 100;
    m_full->m_fill = full / 100;
    m_now->m_fill = now / 100;
    m_value->SetText(engine::Number(now, "0"));
}
