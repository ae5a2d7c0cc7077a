#include "ItemPicture.h"

#include "engine/core/Object.h"
#include "engine/interface/Elements.h"

using namespace engine;

namespace {

// The object's own element of the kind, made at its first use. Null if it is not used.
template <class T>
T* Prepare(Object& place, bool isUsed) {
    T* element = place.Get<T>();
    if (element) element->SetEnabled(isUsed);
    if (element || !isUsed) return isUsed ? element : nullptr;
    element = &place.Add<T>();
    element->m_isTarget = false;
    return element;
}

} // namespace

void ItemPicture::ShowIn(Object& place) const {
    if (auto* face = Prepare<Shape>(place, !look.empty())) face->m_look = look;
    if (auto* image = Prepare<Image>(place, picture != nullptr)) image->m_picture = picture;
    if (auto* symbol = Prepare<Icon>(place, !icon.empty() && !picture)) {
        symbol->m_icon = icon;
        FindColour(colour, symbol->m_colour);
    }
}
