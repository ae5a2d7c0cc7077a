#pragma once
// What is sent and answered when a ranked or unranked race starts.
#include "ResponseStatus.h"
#include "SuperStarDetails.h"

struct SelectedCharater {
    std::string selected_character;
    FIELDS(selected_character)
};

struct RaceStartUserList {
    std::vector<std::string> users; // the opponents' player ids
    FIELDS(users)
};

struct TrophyDistribution {
    int rank = 0; // finishing position, from 1
    int trophy = 0;
    FIELDS(rank, trophy)
};

struct StartRaceResponceData {
    std::string match_id; // EndRace refers to it
    std::string user_id;
    std::string race_id; // the race type; without it the start has failed
    std::string start_time, race_status;
    bool bonus_time_match = false;
    std::vector<SuperStarDetails> updated_items; // the superstar after its stamina was taken
    std::vector<TrophyDistribution> trophy_distribution;
    FIELDS(match_id, user_id, race_id, start_time, race_status, bonus_time_match, updated_items, trophy_distribution)
};

struct StartRace {
    ApiResponse::ResponseStatus status;
    StartRaceResponceData data;
    FIELDS(status, data)
};
