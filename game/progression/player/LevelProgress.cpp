#include "LevelProgress.h"

#include "engine/core/Maths.h"
#include "game/backend/BackendDataManager.h"
#include "game/home/GameConfigHandler.h"

const PlayerProgressionData& GetPlayerLevels() {
    static const PlayerProgressionData none;
    const auto& config = GameStart::GameConfigHandler::Instance;
    return config ? config->m_playerLevelData.data : none;
}

LevelProgress LevelProgress::Get() {
    const PlayerLevelDetails& scores = BackendDataManager::GetScores();
    const ProgressionData* level = GetPlayerLevels().FindLevel(scores.LEVEL);
    return {scores.XP, level ? level->max_score : 0};
}

float LevelProgress::GetFill() const {
    return end > 0 ? engine::Clamp01(static_cast<float>(experience) / static_cast<float>(end)) : 0;
}

std::string LevelProgress::Write() const { return std::to_string(experience) + "/" + std::to_string(end); }
