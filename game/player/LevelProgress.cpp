/*
 * Combines the player's score with the bounds of the current level.
 */
#include "LevelProgress.h"

#include "engine/core/Maths.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/StaticFiles.h"

#include <algorithm>

// The empty fallback is static because a reference to it is returned.
const PlayerProgressionData& GetPlayerLevels() {
    static const PlayerProgressionData none;
    const auto& files = StaticFiles::Instance;
    return files ? files->m_playerLevelData.data : none;
}

LevelProgress LevelProgress::Get() {
    const PlayerLevelDetails& scores = BackendDataManager::GetScores();
    const ProgressionData* level = GetPlayerLevels().FindLevel(scores.LEVEL);
    return {scores.XP, level ? level->min_score : 0, level ? level->max_score : 0};
}

// From 1000 to 2000, an experience of 1250 fills 0.25. Equal bounds, as before loading, give 0
// instead of a division by zero.
float LevelProgress::GetFill() const {
    if (end <= start) return 0;
    return engine::Clamp01(static_cast<float>(experience - start) / static_cast<float>(end - start));
}

// Experience goes on growing in the last level.
std::string LevelProgress::Write() const {
    return std::to_string(std::min(experience, end) - start) + "/" + std::to_string(end - start);
}
