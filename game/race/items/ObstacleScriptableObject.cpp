/*
 * Loads the table of impacts at its first use and finds the entry that fits an obstacle.
 */
#include "ObstacleScriptableObject.h"

#include "engine/core/Log.h"
#include "engine/storage/GameFile.h"

#include <algorithm>

using namespace engine;

const ObstacleScriptableObject& ObstacleScriptableObject::Get() {
    static const ObstacleScriptableObject data = [] {
        std::string fault;
        auto read = TryGameFile<ObstacleScriptableObject>("assets/obstacles.json", fault);
        // The table then stays empty for the whole run, and FindImpact answers with no damage, no
        // slowing and no fall.
        if (!read) LogError(fault);
        return read.value_or(ObstacleScriptableObject{});
    }();
    return data;
}

ObstacleCommonStats ObstacleScriptableObject::FindImpact(OBSTACLE_TYPE group, OBSTACLE_TYPE_OBJECT type) const {
    // eBREAKABLE_STATIC is 1, so (1 + 1) * 100 = 200, which is BS_DEFAULT_OBSTACLE_TYPE.
    const auto standard = static_cast<OBSTACLE_TYPE_OBJECT>((static_cast<int>(group) + 1) * 100);
    for (const OBSTACLE_TYPE_OBJECT wanted : {type, standard}) {
        const auto found = std::ranges::find(m_obstacleProperties, wanted, &ObstacleCommonProperties::m_obstacleType);
        if (found != m_obstacleProperties.end()) return found->m_obstacleImapctOnVehicle;
    }
    return {};
}
