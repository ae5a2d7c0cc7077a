#include "MatchMakingData.h"

#include "engine/core/Log.h"
#include "game/progression/CharacterManager.h"
#include "game/records/JsonMatchMakingApi.h"

namespace {
constexpr int DefaultDifficulty = 2;
}

void MatchMakingData::PoupulateData(const std::vector<JsonMatchMakingApi::MatchData>& racers) {
    for (const auto& racer : racers) {
        const auto known = CharacterManager::Instance().GetMySuperStar(racer.selected_char.item_id);
        if (!known) {
            engine::LogWarning("the match has an unknown superstar: " + racer.selected_char.item_id);
            if (m_allPlayers.empty()) return; // the player would ride as his first opponent
            continue;
        }
        m_allPlayers.push_back({.m_superStar = std::make_shared<MySuperStar>(*known, racer.selected_char),
                                .m_id = racer.id,
                                .m_username = racer.username,
                                .m_has_season_pass = racer.has_season_pass,
                                .m_is_bot = racer.is_bot,
                                .m_is_online = racer.is_online,
                                .m_device = racer.device,
                                .m_picture_url = racer.picture_url,
                                .m_selected_character = racer.selected_character,
                                .m_activity_type = racer.activity_type,
                                .m_current_level = racer.current_level,
                                .m_aiDifficulty = racer.ai_difficulty});
    }
}

int MatchMakingData::GetAiDifficulty() const {
    return m_allPlayers.empty() ? DefaultDifficulty : m_allPlayers.front().m_aiDifficulty;
}
