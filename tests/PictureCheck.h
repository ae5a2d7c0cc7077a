#pragma once
// Whether a saved picture shows something: many colours, none of which covers most of it.
#include "engine/graphics/Picture.h"

#include <algorithm>
#include <unordered_map>

inline bool ShowsSomething(const engine::Picture& picture) {
    std::unordered_map<std::uint32_t, std::size_t> counts;
    for (const std::uint32_t pixel : picture.pixels) ++counts[pixel];
    const auto most = std::ranges::max_element(counts, {}, [](const auto& entry) { return entry.second; });
    return counts.size() > 500 && most->second < picture.pixels.size() * 3 / 4;
}
