#pragma once
// The season file: its challenges, its milestones and their rewards.
#include "PackageIds.h"
#include "RewardItem.h"
#include "StaticFile.h"

struct FetchSeasonStaticDataChallenge {
    std::string id;
    std::string name;
    std::string description;
    std::string img_url;
    std::string start_time;
    std::string end_time;
    std::string event_key; // the action that counts
    std::string x_value;   // target and parameters: numbers as text
    std::string y_value;
    std::string z_value;
    int priority = 0;
    bool auto_claim_reward = false;
    bool is_premium = false;
    bool is_deleted = false;
    std::string parent_id;
    RewardItem reward_items;
    FIELDS(id, name, description, img_url, start_time, end_time, event_key, x_value, y_value, z_value, priority,
           auto_claim_reward, is_premium, is_deleted, parent_id, reward_items)
};

struct DailyChallenge {
    std::string day; // from "1"
    std::vector<FetchSeasonStaticDataChallenge> challenges;
    FIELDS(day, challenges)
};

struct WeeklyChallenge {
    std::string week;
    std::vector<FetchSeasonStaticDataChallenge> challenges;
    FIELDS(week, challenges)
};

struct SeasonChallenges {
    std::vector<DailyChallenge> daily_challenges;
    std::vector<WeeklyChallenge> weekly_challenges;
    std::vector<DailyChallenge> new_user_challenges; // in place of the daily ones for a new player
    FIELDS(daily_challenges, weekly_challenges, new_user_challenges)
};

struct SeasonPassReward {
    RewardItem reward_items;
    std::string title;
    std::string description;
    FIELDS(reward_items, title, description)
};

struct Milestone {
    int flags = 0; // the season score that completes the tier
    int level = 0;
    BaseReward base_reward;
    SeasonPassReward season_pass_reward;
    FIELDS(flags, level, base_reward, season_pass_reward)
};

struct Perk {
    std::string name;
    std::string description;
    std::string img_url;
    int required_flags = 0;
    FIELDS(name, description, img_url, required_flags)
};

struct FetchSeasonStaticDataData {
    std::string id;
    std::string name;
    std::string description;
    std::string start_time;
    std::string end_time;
    std::string asset_folder;
    PackageIds package_ids; // of the season pass
    SeasonChallenges challenges;
    std::vector<Milestone> milestones;
    std::vector<Perk> perks;
    FIELDS(id, name, description, start_time, end_time, asset_folder, package_ids, challenges, milestones, perks)
};

using FetchSeasonStaticData = StaticFile<FetchSeasonStaticDataData>;
