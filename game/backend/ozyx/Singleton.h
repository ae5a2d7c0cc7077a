#pragma once
#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace OzyX {

// For components that are made when first asked for and never again once the game quits.
template <class T>
class Singleton : public engine::Component {
public:
    static T* Instance() {
        if (applicationIsQuitting) {
            engine::LogWarning(engine::TypeName(typeid(T)) + " was destroyed at quit and will not be made again.");
            return nullptr;
        }
        engine::World& world = engine::World::Get();
        if (!s_instance) s_instance = world.FindFirst<T>();
        if (!s_instance) s_instance = &world.NewObject("(singleton) " + engine::TypeName(typeid(T))).template Add<T>();
        return s_instance;
    }

    void OnCreate() override { GetWorld().KeepAcrossScenes(GetObject()); }
    void OnDestroy() override { applicationIsQuitting = true; }

private:
    static inline engine::Ref<T> s_instance;
    static inline bool applicationIsQuitting = false;
};

} // namespace OzyX
