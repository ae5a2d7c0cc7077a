// What a bike's whole step costs: driver, drive model, sensor, wheels and body, on a real track.
#include "tests/vehicles/RaceWorld.h"

#include <benchmark/benchmark.h>

namespace {

void Bikes(benchmark::State& state) {
    RaceWorld race(static_cast<int>(state.range(0)), 10000);
    race.Start();
    race.Bike().m_isAI = true;
    race.Step(500);
    for ([[maybe_unused]] auto _ : state) race.Step(1);
}
BENCHMARK(Bikes)->Arg(1)->Arg(6)->Unit(benchmark::kMicrosecond);

} // namespace
