#include "TrackLayout.h"

#include "engine/storage/GameFile.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr std::size_t FewestPoints = 8;
constexpr float NarrowestRoad = 4, LeastSpacing = 15;

std::string FindFault(const TrackLayout& layout) {
    if (layout.points.size() < FewestPoints) return "it needs at least " + std::to_string(FewestPoints) + " points";
    if (std::ranges::any_of(layout.points, [](const TrackPoint& point) { return point.road < NarrowestRoad; }))
        return "its road is too narrow";
    if (layout.checkPointSpacing < LeastSpacing) return "its checkpoints are too close";
    if (layout.kerb < 0 || layout.verge < layout.kerb) return "the kerb has no room beside the road";
    return {};
}

bool HasFile(const std::string& name) {
    return engine::IsPlainName(name) && engine::FileExists(engine::GameFolder() + "assets/tracks/" + name + ".json");
}

// A light variant without a file of its own is the track itself.
std::string FindFile(const std::string& name) {
    for (const std::string_view ending : LightTrackEndings)
        if (name.ends_with(ending) && !HasFile(name)) return name.substr(0, name.size() - ending.size());
    return name;
}

} // namespace

bool HasTrackLayout(const std::string& name) { return HasFile(FindFile(name)); }

TrackLayout LoadTrackLayout(const std::string& name) {
    const std::string path = "assets/tracks/" + FindFile(name) + ".json";
    if (!engine::IsPlainName(name)) throw std::runtime_error("no track can be called " + name);
    auto layout = engine::ReadGameFile<TrackLayout>(path);
    if (const std::string fault = FindFault(layout); !fault.empty()) throw std::runtime_error(path + ": " + fault);
    return layout;
}
