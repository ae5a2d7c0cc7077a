// What a step of the physics costs.
#include "engine/core/World.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Wheel.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

Object& AddBox(World& world, const char* layer, Vec3 position, Vec3 size) {
    Object& object = world.NewObject("box");
    object.SetActive(false);
    object.m_local.position = position;
    auto& box = object.Add<BoxCollider>();
    box.m_layer = layer;
    box.m_size = size;
    return object;
}

void AddRoad(World& world) {
    DefineLayer("Road");
    DefineLayer("Bike", {"Bike"}); // its wheels carry it
    DefineLayer("Limb", {"Limb", "Road"});
    DefineGround("Road");
    AddBox(world, "Road", {0, -0.5f, 0}, {4000, 1, 4000}).SetActive(true);
}

void WheeledBodies(benchmark::State& state) {
    World world;
    AddRoad(world);
    for (int i = 0; i < state.range(0); ++i) {
        Object& bike = AddBox(world, "Bike", {4.0f * static_cast<float>(i), 0.6f, 0}, {0.6f, 0.6f, 2});
        auto& body = bike.Add<Body>();
        body.m_mass = 900;
        body.m_freeze = FreezeTurnZ;
        for (const float z : {0.75f, -0.75f}) {
            Object& wheel = world.NewObject("wheel", &bike);
            wheel.m_local.position.z = z;
            wheel.Add<Wheel>().m_motorTorque = 200;
        }
        bike.SetActive(true);
    }
    for ([[maybe_unused]] auto _ : state) {
        world.Frame(0.02);
        world.EndFrame();
    }
}
BENCHMARK(WheeledBodies)->Arg(1)->Arg(8)->Unit(benchmark::kMicrosecond);

// Riders that lie on the road: eleven joined bodies each.
void Ragdolls(benchmark::State& state) {
    World world;
    AddRoad(world);
    for (int i = 0; i < state.range(0); ++i) {
        Body* last = nullptr;
        for (int k = 0; k < 11; ++k) {
            Object& limb = AddBox(world, "Limb", {3.0f * static_cast<float>(i), 1 + 0.4f * static_cast<float>(k), 0},
                                  {0.2f, 0.38f, 0.2f});
            auto& body = limb.Add<Body>();
            if (last) limb.Add<Joint>().m_other = last;
            last = &body;
            limb.SetActive(true);
        }
    }
    for ([[maybe_unused]] auto _ : state) {
        world.Frame(0.02);
        world.EndFrame();
    }
}
BENCHMARK(Ragdolls)->Arg(1)->Arg(6)->Iterations(500)->Unit(benchmark::kMicrosecond);

} // namespace
