#pragma once
// The race catalogue: every race type of the ranked and the unranked screen.
#include "RewardItem.h"
#include "StaticFile.h"
#include "TrackData.h"

struct EntryCondition {
    std::string condition; // "player_level", ...
    std::string value;
    FIELDS(condition, value)
};

namespace VaskRaceDetails {

struct SpecialReward {
    int weightage = 0;
    RewardItem reward;
    FIELDS(weightage, reward)
};

struct Reward {
    int rank = 0;
    RewardItem fix_rewards;
    std::vector<SpecialReward> special_rewards;
    std::vector<SpecialReward> bonus_time_rewards;
    FIELDS(rank, fix_rewards, special_rewards, bonus_time_rewards)
};

struct Ranked {
    std::string id;
    std::string name;
    std::string description;
    std::string race_type; // "1_vs_1" to "1_vs_4", "free_for_all"
    std::string race_mode;
    int order_priority = 0;
    std::string img_url;
    bool enabled = false;
    int required_trophy = 0;
    int bonus_time_start = 0;
    int bonus_time_end = 0;
    int normal_stamina_cost = 0;
    int bonus_stamina_cost = 0;
    int number_of_players = 0;
    std::vector<EntryCondition> entry_condition;
    std::vector<EntryCondition> bonus_entry_condition;
    std::vector<TrackData> tracks;
    std::vector<Reward> rewards;
    FIELDS(id, name, description, race_type, race_mode, order_priority, img_url, enabled, required_trophy,
           bonus_time_start, bonus_time_end, normal_stamina_cost, bonus_stamina_cost, number_of_players,
           entry_condition, bonus_entry_condition, tracks, rewards)
};

struct Data {
    std::vector<Ranked> ranked;
    std::vector<Ranked> unranked;
    FIELDS(ranked, unranked)
};

using JsonRaceDetails = StaticFile<Data>;

} // namespace VaskRaceDetails
