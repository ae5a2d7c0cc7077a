// What each effect of the race adds to a picture of 1280 x 720 while it plays four metres before the camera: "ms" of
// processor time of all threads, and as a "share" of the picture without it. --benchmark_filter=Draw/Kick takes one.
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/platform/Application.h"
#include "game/looks/LookFile.h"
#include "game/looks/MoodLook.h"
#include "game/presentation/effects/EffectLook.h"
#include "game/presentation/effects/VFXManager.h"

#include <benchmark/benchmark.h>

#include <ctime>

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

// Milliseconds of processor time, of all threads.
double Clock() { return static_cast<double>(std::clock()) * 1000 / CLOCKS_PER_SEC; }

double DrawFrames(int count) {
    const double start = Clock();
    for (int i = 0; i < count; ++i) Window().Step(1 / 60.0);
    return Clock() - start;
}

// With it and without it in turn, so that a busy machine slows down both.
void Draw(benchmark::State& state, const std::string& effect) {
    Window();
    World& world = World::Get();
    double with = 0, without = 0, frames = 0;
    for ([[maybe_unused]] auto _ : state) {
        Object* playing = world.Instantiate(FindTemplate("Effects/" + effect));
        playing->m_local.position = {0, 0, Distance};
        playing->SetActive(true);
        const int count = static_cast<int>(playing->Get<VFXObject>()->m_KillTime * 60);
        with += DrawFrames(count);
        world.Destroy(playing);
        without += DrawFrames(count);
        frames += count;
    }
    state.counters["ms"] = (with - without) / frames;
    state.counters["share"] = with / without - 1;
}

} // namespace

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    DefineEffects();
    for (const auto& [name, look] : ReadLooks<EffectLook>("effects"))
        benchmark::RegisterBenchmark(("Draw/" + name).c_str(), [name = name](benchmark::State& state) {
            Draw(state, name);
        })->Iterations(3);
    benchmark::RunSpecifiedBenchmarks();
}
