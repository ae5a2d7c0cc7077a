#pragma once
#include "game/records/RaceDetails.h"

// A kind of race that the player can choose, with its tracks and rewards.
struct SpecialReward {
    int m_weightage = 0;
    RewardItem m_reward;
};

struct RaceReward {
    int m_rank = 0;
    RewardItem m_fix_rewards;
    std::vector<SpecialReward> m_special_rewards;
    std::vector<SpecialReward> m_bonus_time_rewards;
};

struct RaceTypeData {
    bool m_isModeEnable = true; // listed on the mode screens
    std::string m_id;
    std::string m_name;
    std::string m_description;
    std::string m_race_type;
    std::string m_race_mode;
    int m_order_priority = 0;
    std::string m_img_url;
    bool m_enabled = false;
    int m_required_trophy = 0;
    int m_bonus_time_start = 0;
    int m_bonus_time_end = 0;
    int m_normal_stamina_cost = 0;
    int m_bonus_stamina_cost = 0;
    int m_number_of_players = 0;
    std::vector<EntryCondition> m_entry_condition;
    std::vector<EntryCondition> m_bonus_entry_condition;
    std::vector<TrackData> m_tracks;
    std::vector<RaceReward> m_rewards;

    int GetRequiredLevel() const; // of the player; 0 without a condition
    int GetLeastStamina() const;  // the cost depends on the time of day

    RaceTypeData() = default;
    explicit RaceTypeData(const VaskRaceDetails::Ranked& file);
};
