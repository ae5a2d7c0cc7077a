#pragma once
// The racers of a match, the player first: the matchmaking reply and the tutorial's scripted matches.
#include "StaticFile.h"
#include "SuperStarDetails.h"
#include "engine/core/Json.h"

namespace JsonMatchMakingApi {

struct MatchData {
    std::string id;
    SuperStarDetails selected_char;
    bool has_season_pass = false;
    std::string username;
    bool is_bot = false;
    bool is_online = false;
    std::string device;
    engine::JsonText fbid;
    int current_level = 0;
    std::string picture_url;
    std::string selected_character;
    std::string activity_type;
    int ai_difficulty = -1; // the race reads the first racer's
    FIELDS(id, selected_char, has_season_pass, username, is_bot, is_online, device, fbid, current_level, picture_url,
           selected_character, activity_type, ai_difficulty)
};

using JsonMatchMakingData = StaticFile<std::vector<MatchData>>;

} // namespace JsonMatchMakingApi
