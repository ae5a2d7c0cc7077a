#pragma once
// A track as a race is held on it: in the race catalogue, in the campaign, and for the next race.
#include "engine/core/Fields.h"

#include <string>

struct RaceModeConfigureData {
    int start_cp = 0; // index of the start checkpoint
    int end_cp = -1;  // of a separate finish; -1: the race ends where it starts
    int number_of_laps = 0;
    float race_time = 100; // seconds
    bool is_reversed = false;
    bool random_player_pos = false;
    int player_start_pos = 10;
    std::string dynamic_obj_id; // traffic set
    std::string static_obj_id;  // obstacle set
    std::string pickup_obj_id;
    std::string trackType; // copied from TrackData::track_type
    FIELDS(start_cp, end_cp, number_of_laps, race_time, is_reversed, random_player_pos, player_start_pos,
           dynamic_obj_id, static_obj_id, pickup_obj_id)
};

struct TrackData {
    std::string track_name; // names the scene: "KEY_TRACK_NAME_ARENA"
    std::string track_loc_name;
    std::string track_img;
    int min_user_level = 0;
    std::string track_type; // "sprint"; anything else is a circuit
    int weightage = 0;
    std::string time_of_day;
    std::string weather;
    RaceModeConfigureData race_mode_config;
    FIELDS(track_name, track_loc_name, track_img, min_user_level, track_type, weightage, time_of_day, weather,
           race_mode_config)
};
