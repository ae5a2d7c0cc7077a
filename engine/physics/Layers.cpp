#include "Layers.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <vector>

namespace engine {

namespace {
constexpr std::size_t Most = 31; // they are bits of a signed number in the physics library

struct Table {
    std::vector<std::string> names{"Default"};
    std::array<std::uint32_t, Most> meets{~0u};
    std::uint32_t ground = 0;

    int Number(std::string_view name) {
        if (const int known = FindLayer(name); known >= 0) return known;
        if (names.size() == Most) throw std::length_error("too many physics layers: " + std::string(name));
        meets[names.size()] = 1;
        names.emplace_back(name);
        return static_cast<int>(names.size()) - 1;
    }
};
Table s_table;
} // namespace

int FindLayer(std::string_view name) {
    const auto place = std::ranges::find(s_table.names, name);
    return place == s_table.names.end() ? -1 : static_cast<int>(place - s_table.names.begin());
}

int DefineLayer(const std::string& name, std::initializer_list<const char*> meets) {
    const int layer = s_table.Number(name);
    for (const char* other : meets) {
        const int met = s_table.Number(other);
        s_table.meets[static_cast<std::size_t>(layer)] |= 1u << met;
        s_table.meets[static_cast<std::size_t>(met)] |= 1u << layer;
    }
    return layer;
}

std::uint32_t MeetsOf(int layer) { return layer < 0 ? 0 : s_table.meets[static_cast<std::size_t>(layer)]; }
bool DoLayersMeet(int a, int b) { return a >= 0 && b >= 0 && (MeetsOf(a) >> b & 1); }

void DefineGround(const std::string& layer) { s_table.ground |= 1u << s_table.Number(layer); }
std::uint32_t GroundLayers() { return s_table.ground; }

} // namespace engine
