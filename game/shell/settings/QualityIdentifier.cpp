#include "QualityIdentifier.h"

#include "engine/platform/Device.h"
#include "engine/text/Text.h"

#include <algorithm>
#include <charconv>
#include <vector>

namespace QualityControl {

namespace {

constexpr int EnoughMegabytes = 3500; // below that: the lowest level
constexpr int SoftwareLevel = 3;

struct Chip {
    int id; // the highest that has this level
    int level;
};
struct Family {
    std::string_view name;
    std::vector<Chip> chips;
};
const std::vector<Family>& Families() {
    static const std::vector<Family> families = {
        {"adreno", {{405, 0}, {430, 5}, {506, 3}, {520, 5}}},
        {"sgx", {{554, 0}, {600, 5}}},
        {"mali", {{76, 5}, {610, 0}, {628, 3}, {720, 0}, {760, 5}, {800, 0}, {830, 3}, {880, 5}}},
        {"tegra", {{3, 0}, {4, 1}}},
        {"intel", {{0, 3}}},
    };
    return families;
}

// The first digits in the name; an id beyond a family's list counts as its last.
int FindId(std::string_view graphics) {
    const auto start = std::ranges::find_if(graphics, [](char letter) { return letter >= '0' && letter <= '9'; });
    int id = 0;
    const auto place = static_cast<std::size_t>(start - graphics.begin());
    std::from_chars(graphics.data() + place, graphics.data() + graphics.size(), id);
    return id;
}

} // namespace

int QualityIdentifier::GetChipLevel(std::string_view graphics, int memoryMegabytes) {
    const std::string name = engine::Lower(graphics);
    const auto family =
        std::ranges::find_if(Families(), [&](const Family& each) { return name.find(each.name) != name.npos; });
    if (family == Families().end()) return Unknown;
    const auto chip =
        std::ranges::find_if(family->chips, [id = FindId(name)](const Chip& each) { return each.id >= id; });
    int level = chip == family->chips.end() ? family->chips.back().level : chip->level;
    if (family->name == "tegra" && memoryMegabytes > 3000) level = Highest;
    return level;
}

int QualityIdentifier::GetFirstLevel() {
    const engine::Device& device = engine::GetDevice();
    if (device.memoryMegabytes < EnoughMegabytes) return Lowest;
    if (device.graphics.empty()) return Highest; // without a window there is nothing to draw
    if (!device.hasFastGraphics) return SoftwareLevel;
    const int known = GetChipLevel(device.graphics, device.memoryMegabytes);
    return known == Unknown ? Highest : known;
}

} // namespace QualityControl
