#pragma once
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"

namespace OzyX {

// For components of which one serves the whole run. A second one only removes itself, not its object.
//     class DownloadManager : public ComponentSingleton<DownloadManager> { void SingletonAwakened() override; };
template <class T>
class ComponentSingleton : public engine::Component {
public:
    // None once the instance was destroyed.
    static T* Instance() {
        if (s_instance || IsDestroyed) return s_instance;
        engine::World& world = engine::World::Get();
        s_instance = world.FindFirst<T>();
        if (!s_instance)
            s_instance = &world.NewObject("__" + engine::TypeName(typeid(T)) + " (Singleton)").template Add<T>();
        return s_instance;
    }
    static inline bool IsAwakened = false, IsStarted = false, IsDestroyed = false;

    void OnCreate() final {
        if (!s_instance) {
            s_instance = static_cast<T*>(this);
            GetWorld().KeepAcrossScenes(GetObject());
        } else if (s_instance != this) {
            Print(PrintTrace, "a second one on " + GetObject().m_name + " will be ignored");
            return NotifyInstanceRepeated();
        }
        if (IsAwakened) return;
        Print(PrintTrace, "awakened on " + GetObject().m_name);
        SingletonAwakened();
        IsAwakened = true;
    }
    void OnStart() final {
        if (IsStarted) return;
        Print(PrintTrace, "started");
        SingletonStarted();
        IsStarted = true;
    }
    void OnDestroy() final {
        if (s_instance != this) return;
        IsDestroyed = true;
        Print(PrintTrace, "destroyed");
        SingletonDestroyed();
    }

    bool PrintTrace = false;

protected:
    virtual void SingletonAwakened() {}
    virtual void SingletonStarted() {}
    virtual void SingletonDestroyed() {}
    virtual void NotifyInstanceRepeated() { GetWorld().Destroy(static_cast<engine::Component*>(this)); }

    void Print(bool isOn, const std::string& message) const {
        if (!isOn) return;
        engine::LogInfo("[" + std::to_string(GetWorld().m_frame) + "][" + engine::Upper(engine::TypeName(typeid(T))) +
                        "] " + message);
    }

private:
    static inline engine::Ref<T> s_instance;
};

} // namespace OzyX
