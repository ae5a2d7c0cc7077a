#include "BikeHealthProgressBar.h"

#include "BikeRepairSystem.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(BikeHealthProgressBar)

void BikeHealthProgressBar::Show(int percent) {
    m_fill->m_fill = static_cast<float>(percent) / 100;
    m_fill->m_colour = BikeRepairSystem::GetIconColorAsPerHealth(percent);
}
