#include "Animated.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

namespace engine {

namespace {
std::vector<Ref<Animated>>& All() {
    static std::vector<Ref<Animated>> all;
    return all;
}
} // namespace

void Animated::OnEnable() { All().push_back(this); }
void Animated::OnDisable() {
    std::erase_if(All(), [this](const Ref<Animated>& one) { return !one || one == this; });
}

void Animated::Call(Object& object, const std::string& method) {
    GetWorld().Guard(this, "a call", [&] {
        if (!CallHandler(object, method))
            LogOnce(GetObject().m_name + " calls " + method + ", which nothing on " + object.m_name + " has");
    });
}

void AdvanceAnimations(float seconds) {
    const auto all = All(); // their calls may switch others on and off
    for (const Ref<Animated>& one : all)
        if (one && one->IsEnabled() && one->GetObject().IsActive())
            World::Get().Guard(one, "animating", [&] { one->Advance(seconds); });
}

} // namespace engine
