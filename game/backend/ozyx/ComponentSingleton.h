#pragma once
#include "engine/core/Log.h"
#include "engine/core/PerRun.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"

namespace OzyX {

// For components of which one serves the whole run. A second one only removes itself, not its object.
//     class DownloadManager : public ComponentSingleton<DownloadManager> { void SingletonAwakened() override; };
template <class T, std::derived_from<engine::Component> Base = engine::Component>
class ComponentSingleton : public Base {
public:
    // None once the instance was destroyed.
    static T* Instance() {
        engine::Ref<T>& held = Run().instance;
        if (held || IsDestroyed()) return held;
        engine::World& world = engine::World::Get();
        held = world.FindFirst<T>();
        if (!held) held = &world.NewObject("__" + engine::TypeName(typeid(T)) + " (Singleton)").template Add<T>();
        return held;
    }
    static bool IsAwakened() { return Run().isAwakened; }
    static bool IsStarted() { return Run().isStarted; }
    static bool IsDestroyed() { return Run().isDestroyed; }

    void OnCreate() final {
        engine::Ref<T>& held = Run().instance;
        if (!held) {
            held = static_cast<T*>(this);
            this->GetWorld().KeepAcrossScenes(this->GetObject());
        } else if (held != this) {
            Print(PrintTrace, "a second one on " + this->GetObject().m_name + " will be ignored");
            return NotifyInstanceRepeated();
        }
        if (IsAwakened()) return;
        Print(PrintTrace, "awakened on " + this->GetObject().m_name);
        SingletonAwakened();
        Run().isAwakened = true;
    }
    void OnStart() final {
        if (IsStarted()) return;
        Print(PrintTrace, "started");
        SingletonStarted();
        Run().isStarted = true;
    }
    void OnDestroy() final {
        if (Run().instance != this) return;
        Run().isDestroyed = true;
        Print(PrintTrace, "destroyed");
        SingletonDestroyed();
    }

    bool PrintTrace = false;

protected:
    virtual void SingletonAwakened() {}
    virtual void SingletonStarted() {}
    virtual void SingletonDestroyed() {}
    virtual void NotifyInstanceRepeated() { this->GetWorld().Destroy(static_cast<engine::Component*>(this)); }

    void Print(bool isOn, const std::string& message) const {
        if (!isOn) return;
        engine::LogInfo("[" + std::to_string(this->GetWorld().m_frame) + "][" +
                        engine::Upper(engine::TypeName(typeid(T))) + "] " + message);
    }

private:
    struct Held {
        engine::Ref<T> instance;
        bool isAwakened = false, isStarted = false, isDestroyed = false;
    };
    static Held& Run() { return engine::OfThisRun<Held>(); }
};

} // namespace OzyX
