#include "ObstacleTemplates.h"

#include "ObstacleScriptableObject.h"

#include <array>

namespace {
constexpr std::array Folders{"FlyAwayObstacles", "BreakableStaticObstacles", "BreakableDynamicObstacles",
                             "NonBreakableStaticObstacles", "NonBreakableDynamicObstacles"};
}

std::string ObstaclePath(const std::string& what) {
    if (IsRamp(what)) return "Prefabs/Obstacles/Ramps/" + what;
    const auto type = engine::FromName<OBSTACLE_TYPE_OBJECT>(what);
    if (!type || *type == OBSTACLE_TYPE_OBJECT::eNONE) return {};
    return std::string("Prefabs/Obstacles/") + Folders[static_cast<std::size_t>(*type) / 100 - 1] + "/" + what;
}

void DefineObstacles() {}
