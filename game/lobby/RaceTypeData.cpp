#include "RaceTypeData.h"

#include "game/shell/Utilities.h"

#include <algorithm>

namespace {

std::vector<SpecialReward> CopyOf(const std::vector<VaskRaceDetails::SpecialReward>& rewards) {
    std::vector<SpecialReward> copy;
    for (const auto& reward : rewards) copy.push_back({reward.weightage, reward.reward});
    return copy;
}

} // namespace

RaceTypeData::RaceTypeData(const VaskRaceDetails::Ranked& file)
    : m_isModeEnable(file.race_mode != "leaguetrials"), m_id(file.id), m_name(file.name),
      m_description(file.description), m_race_type(file.race_type), m_race_mode(file.race_mode),
      m_order_priority(file.order_priority), m_img_url(file.img_url), m_enabled(file.enabled),
      m_required_trophy(file.required_trophy), m_bonus_time_start(file.bonus_time_start),
      m_bonus_time_end(file.bonus_time_end), m_normal_stamina_cost(file.normal_stamina_cost),
      m_bonus_stamina_cost(file.bonus_stamina_cost), m_number_of_players(file.number_of_players),
      m_entry_condition(file.entry_condition), m_bonus_entry_condition(file.bonus_entry_condition),
      m_tracks(file.tracks) {
    for (TrackData& track : m_tracks) track.race_mode_config.trackType = track.track_type;
    for (const auto& reward : file.rewards)
        m_rewards.push_back(
            {reward.rank, reward.fix_rewards, CopyOf(reward.special_rewards), CopyOf(reward.bonus_time_rewards)});
}

int RaceTypeData::GetLeastStamina() const { return std::min(m_normal_stamina_cost, m_bonus_stamina_cost); }

int RaceTypeData::GetRequiredLevel() const {
    const auto level = std::ranges::find(m_entry_condition, "player_level", &EntryCondition::condition);
    return level == m_entry_condition.end() ? 0 : Utilities::ParseInt(level->value, 0);
}
