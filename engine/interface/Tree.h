#pragma once
// Walks over the interface's objects, as the painter and the fingers need them.
#include "Elements.h"

#include <vector>

namespace engine {

// Active ones that are drawn for themselves, the lowest first.
std::vector<CanvasLayer*> FindCanvases();
// Another canvas draws it, above or below the one around it.
bool IsDrawnApart(const Object& object);
bool ClipsItsChildren(const Object& object);

struct Hit {
    Object* object = nullptr;   // what lies on top at that point
    Control* control = nullptr; // that gets the press: on the object or the nearest above it
    explicit operator bool() const { return object; }
};
Hit FindTopmost(Vec2 point);

} // namespace engine
