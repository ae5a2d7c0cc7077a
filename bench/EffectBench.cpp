// What each effect of the race costs a picture of 1280 x 720: processor time of all threads while it plays again and
// again, four metres before the camera. "None" is the same picture without one; --benchmark_filter=Draw/Kick takes one.
#include "engine/core/Template.h"
#include "engine/graphics/Camera.h"
#include "engine/platform/Application.h"
#include "game/looks/LookFile.h"
#include "game/looks/MoodLook.h"
#include "game/presentation/effects/EffectLook.h"
#include "game/presentation/effects/VFXManager.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr float Distance = 4;

Part MakeScene() {
    Part scene("Effects");
    scene.Add<MoodSetter>([](MoodSetter& setter) { setter.m_mood = "goldenHour"; });
    scene.Child("Eye").Add<Camera>();
    return scene;
}

Application& Window() {
    static Application application(Options{});
    static const bool isOpen = [] {
        DefineTemplate("Scenes/Effects", &MakeScene);
        World::Get().LoadScene("Effects");
        for (int i = 0; i < 30; ++i) application.Step(1 / 60.0);
        return true;
    }();
    (void)isOpen;
    return application;
}

void Draw(benchmark::State& state, const std::string& effect) {
    Application& application = Window();
    World& world = World::Get();
    Object* playing = nullptr;
    double end = 0;
    for ([[maybe_unused]] auto _ : state) {
        if (!effect.empty() && world.m_time >= end) {
            if (playing) world.Destroy(playing);
            playing = world.Instantiate(FindTemplate("Effects/" + effect));
            playing->m_local.position = {0, 0, Distance};
            playing->SetActive(true);
            end = world.m_time + playing->Get<VFXObject>()->m_KillTime;
        }
        application.Step(1 / 60.0);
    }
    if (playing) world.Destroy(playing);
}

} // namespace

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    DefineEffects();
    const auto add = [](const std::string& title, const std::string& effect) {
        benchmark::RegisterBenchmark(("Draw/" + title).c_str(),
                                     [effect](benchmark::State& state) { Draw(state, effect); })
            ->MeasureProcessCPUTime()
            ->Iterations(120)
            ->Unit(benchmark::kMillisecond);
    };
    add("None", "");
    for (const auto& [name, look] : ReadLooks<EffectLook>("effects")) add(name, name);
    benchmark::RunSpecifiedBenchmarks();
}
