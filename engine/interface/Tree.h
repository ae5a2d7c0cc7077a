#pragma once
// Finds canvases and touched objects, for the painter and for input.
#include "Elements.h"

#include <vector>

namespace engine {

// The canvases to draw, the lowest first.
std::vector<CanvasLayer*> FindCanvases();
// A canvas with its own order, not drawn with the one around it.
bool IsDrawnApart(const Object& object);
bool ClipsItsChildren(const Object& object);

struct Hit {
    Object* object = nullptr;   // what lies on top at that point
    Control* control = nullptr; // that gets the press: on the object or the nearest above it
    explicit operator bool() const { return object; }
};
Hit FindTopmost(Vec2 point);

} // namespace engine
