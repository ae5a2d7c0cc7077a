#include "StarRow.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

using namespace engine;

REGISTER_COMPONENT(StarRow)

void StarRow::Show(int count) {
    for (std::size_t i = 0; i < GetObject().GetChildCount(); ++i) {
        Object& star = GetObject().GetChild(i);
        const bool isLit = static_cast<int>(i) < count;
        star.SetActive(isLit || m_isFixed);
        if (auto* graphic = star.Get<Graphic>()) FindColour(isLit ? "gold" : "empty", graphic->m_colour);
    }
}
