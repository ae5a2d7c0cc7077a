#include "CompositeIconCounter.h"

#include "engine/core/Object.h"

void VASK_COMPOSITE_ICONS::CompositeIconCounter::DisableAllIcons() {
    for (const auto& icon : m_icons)
        if (icon) icon->SetActive(false);
}
