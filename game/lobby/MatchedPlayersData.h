#pragma once
// One of the racers that were matched for the next race.
#include <memory>
#include <string>

class MySuperStar;

struct MatchedPlayersData {
    std::shared_ptr<MySuperStar> m_superStar{};
    std::string m_id{}, m_username{};
    bool m_has_season_pass = false, m_is_bot = false, m_is_online = false;
    std::string m_device{}, m_picture_url{}, m_selected_character{}, m_activity_type{};
    int m_current_level = 0;
    int m_aiDifficulty = -1; // -1: not given
};
