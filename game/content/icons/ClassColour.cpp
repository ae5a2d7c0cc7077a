#include "ClassColour.h"

#include "engine/core/Object.h"
#include "engine/interface/Elements.h"

using namespace engine;

Colour GetClassColour(const std::string& characterClass) {
    Colour colour;
    if (!FindColour(characterClass, colour)) FindColour("CHARACTER_HIGH_FLYER", colour);
    return colour;
}

void SetClassColour(Object& element, const std::string& characterClass) {
    if (auto* graphic = element.Get<Graphic>())
        graphic->m_colour = GetClassColour(characterClass).WithAlpha(graphic->m_colour.a);
}
