// What the engine costs: empty hooks, waiting routines, raised events, eight bikes, and a drawn scene (which needs
// a display: xvfb-run build/bench/EngineBench).
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/physics/Layers.h"
#include "engine/platform/Application.h"
#include "tests/workshop/TestBike.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

using namespace engine;

namespace {

double Milliseconds(int rounds, const std::function<void()>& code) {
    code();
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < rounds; ++i) code();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / rounds;
}

class Counter : public Component {
public:
    int m_count = 0;
    void OnFrame() override { ++m_count; }
    void Heard(int value) { m_count += value; }
    Routine EachFrame() {
        for (;;) {
            ++m_count;
            co_await NextFrame();
        }
    }
    Routine EachSecond() {
        for (;;) {
            ++m_count;
            co_await Seconds(1);
        }
    }
    Routine Polling() {
        for (;;) co_await Until([this] { return m_count < 0; });
    }
};

void MeasureCore() {
    World world;
    const auto frame = [&] {
        world.Frame(0.001);
        world.EndFrame();
    };
    std::vector<Counter*> counters;
    Object& all = world.NewObject("all");
    const double made = Milliseconds(1, [&] {
        for (int i = 0; i < 5000; ++i) counters.push_back(&world.NewObject("counter", &all).Add<Counter>());
    });
    std::printf("make 5,000 objects with a component: %.2f ms\n", made);
    std::printf("frame with 10,000 components: %.3f ms\n", Milliseconds(200, frame));
    const double idle = Milliseconds(200, frame);
    const auto routines = [&](const char* what, Routine (Counter::*method)()) {
        for (int i = 0; i < 1000; ++i) counters[i]->StartRoutine((counters[i]->*method)());
        std::printf("1,000 routines waiting for %s: %.3f ms\n", what, Milliseconds(200, frame) - idle);
        for (int i = 0; i < 1000; ++i) counters[i]->StopAllRoutines();
        frame();
    };
    routines("the next frame", &Counter::EachFrame);
    routines("a second", &Counter::EachSecond);
    routines("a condition", &Counter::Polling);
    Event<int> event;
    for (int i = 0; i < 10; ++i) event.Add(counters[i], &Counter::Heard);
    std::printf("raise with 10 listeners: %.0f ns\n", Milliseconds(100000, [&] { event.Raise(1); }) * 1e6);
    for (int i = 0; i < 1000; ++i) counters[i]->Invoke(&Counter::OnFrame, 1e6);
    std::printf("1,000 delayed calls pending: %.3f ms\n", Milliseconds(200, frame) - idle);
    Part row("Row");
    for (int i = 0; i < 10; ++i) row.Child("cell").Add<Counter>();
    const auto part = std::make_shared<const Part>(row);
    std::printf("instantiate and destroy a tree of 11 objects: %.4f ms\n",
                Milliseconds(1000, [&] { world.Destroy(world.Instantiate(part)); }));
    std::printf("hide and show 10,000 components: %.2f ms\n", Milliseconds(10, [&] {
                    all.SetActive(false);
                    all.SetActive(true);
                }));
}

void MeasurePhysics() {
    World world;
    DefineLayer("Road");
    DefineGround("Road");
    DefineLayer("Vehicle", {"Vehicle"});
    Part ground("Ground");
    ground.pose.position.y = -0.5f;
    ground.Add<BoxCollider>([](BoxCollider& box) { box.m_layer = "Road", box.m_size = {400, 1, 400}; });
    world.Instantiate(std::make_shared<const Part>(ground));
    for (int i = 0; i < 8; ++i) {
        Part bike = TestBike::MakePart();
        bike.components.pop_back(); // without listening and steering
        bike.components.pop_back();
        bike.pose.position.x = 3.0f * static_cast<float>(i);
        world.Instantiate(std::make_shared<const Part>(bike));
    }
    std::printf("physics step with 8 wheeled bodies: %.3f ms\n", Milliseconds(2000, [&] {
                    world.Frame(0.02);
                    world.EndFrame();
                }));
}

void MeasurePicture() {
    if (!std::getenv("DISPLAY")) return void(std::puts("no display: no scene drawn"));
    Options options;
    options.dataFolder = std::filesystem::temp_directory_path() / "grindlap-bench";
    Application application(options);
    World::Get().LoadScene("Workshop");
    for (int i = 0; i < 60; ++i) application.Step(0.02); // loads and warms up
    std::printf("the workshop at 1280x720: %.0f pictures a second\n",
                1000 / Milliseconds(200, [&] { application.Step(0.02); }));
}

} // namespace

int main() {
    MeasureCore();
    MeasurePhysics();
    MeasurePicture();
}
