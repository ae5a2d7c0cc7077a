#pragma once
// The library's components that live for the whole run are made when first asked for.
#include "engine/core/World.h"

namespace OzyX {

// The one held, else the first in the loaded scenes, else a new object; its OnCreate claims the instance.
template <class T>
T& FindOrMake(engine::Ref<T>& instance, const char* objectName) {
    engine::World& world = engine::World::Get();
    if (!instance) instance = world.FindFirst<T>();
    if (!instance) instance = &world.NewObject(objectName).template Add<T>();
    return *instance;
}

} // namespace OzyX
