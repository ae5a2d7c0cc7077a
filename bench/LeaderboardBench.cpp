// What the answer to "Leaderboard" costs a service with so many players.
#include "engine/core/Json.h"
#include "service/Account.h"
#include "service/Backend.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

// Their trophies spread as in a league: many below, few on top.
void AddPlayers(const std::string& file, int count) {
    service::Database database(file);
    service::Database::Transaction change(database);
    for (int i = 0; i < count; ++i) {
        PlayerProfileAPIData profile;
        profile.id = "P" + std::to_string(i);
        profile.username = "Rider " + std::to_string(i);
        profile.scores.TROPHY = static_cast<int>(2500LL * i / count * i / count);
        database.AddUser(profile.id, profile.id);
        database.Save(profile.id, "profile", "", profile);
    }
    change.Commit();
}

void Leaderboard(benchmark::State& state) {
    const std::string folder = (std::filesystem::temp_directory_path() / "grindlap-league-bench/").string();
    std::filesystem::remove_all(folder);
    AddPlayers(folder + "players.db", static_cast<int>(state.range(0)));
    service::Backend backend({.appId = "grindlap", .database = folder + "players.db"});
    const std::string root = "/v2/play/grindlap/";
    const std::string reply =
        backend.Answer({.verb = "POST", .path = root + "profile/register", .body = R"({"mode":"guest","device":"x"})"});
    const auto start = reply.find("\"token\":\"") + 9;
    const std::string token = reply.substr(start, reply.find('"', start) - start);
    service::Call call{.verb = "GET", .path = root + "league/leaderboard", .body = {}};
    call.headers["Authorization"] = token;
    for ([[maybe_unused]] auto _ : state) benchmark::DoNotOptimize(backend.Answer(call));
    std::filesystem::remove_all(folder);
}
BENCHMARK(Leaderboard)->Arg(1)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);

} // namespace
