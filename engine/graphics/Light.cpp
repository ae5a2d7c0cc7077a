#include "Drawing.h"

namespace engine {

namespace {
Mood& Shown() {
    static Mood mood;
    return mood;
}
} // namespace

std::vector<Light*>& Lights() {
    static std::vector<Light*> lights;
    return lights;
}

void Light::OnEnable() { Lights().push_back(this); }
void Light::OnDisable() { std::erase(Lights(), this); }
void SetMood(const Mood& mood) { Shown() = mood; }
const Mood& GetMood() { return Shown(); }

} // namespace engine
