#include "SeasonManager.h"

#include "engine/core/PerRun.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/economy/inbox/InboxSystem.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/records/SeasonProgression.h"

#include <algorithm>
#include <utility>

namespace {

constexpr double Grace = 3; // seconds, so that the server's clock is past an end, too

engine::DateTime GetDay() { return (OzyX::GameData::ServerNow() - engine::TimeSpan::FromSeconds(Grace)).Date(); }

} // namespace

SeasonManager& SeasonManager::Instance() { return engine::OfThisRun<SeasonManager>(); }

void SeasonManager::SetSeason(const FetchSeasonStaticDataData& a_season, const std::string& a_seasonId) {
    dt_endTime = engine::DateTime::Parse(a_season.end_time).value_or(engine::DateTime());
    m_seasonId = a_seasonId;
    FetchSeasonStaticData holder;
    holder.data = a_season;
    m_fetchSeasonStaticData = std::make_shared<const FetchSeasonStaticData>(std::move(holder));
    m_isProcessComplete = true;
}

// The next season's file comes with the next start; what differs until then is its name and its end. Which
// superstar waits on its last tier depends on the player.
void SeasonManager::Follow(const FetchUsersSeasonProgressionData& now) {
    m_day = m_askedDay;
    const engine::DateTime before =
        std::exchange(dt_endTime, engine::DateTime::Parse(now.season_end_time).value_or(dt_endTime));
    if (dt_endTime != before) {
        LeagueSystemManager::Instance().LoadUserLeagueProgressionData(); // where the old one ended
        InboxSystem::Instance().FetchInboxData();                        // its prize
    }
    if (!m_fetchSeasonStaticData || now.season_name.empty()) return;
    auto next = std::make_shared<FetchSeasonStaticData>(*m_fetchSeasonStaticData);
    next->data.name = now.season_name;
    if (now.last_pass_reward && !next->data.milestones.empty())
        next->data.milestones.back().season_pass_reward.reward_items = *now.last_pass_reward;
    m_fetchSeasonStaticData = std::move(next);
}

// Each day has challenges of its own. Without an answer it asks again after a minute.
void SeasonManager::AskForNext() {
    constexpr int Pause = 60; // calls
    const engine::DateTime today = GetDay();
    if (m_askedDay == engine::DateTime()) m_day = m_askedDay = today; // the game's start has asked
    if ((timeRemaining().TotalSeconds() >= -Grace && m_day == today) || !m_fetchSeasonStaticData) {
        m_pause = 0;
    } else if (m_pause-- <= 0) {
        m_pause = Pause;
        m_askedDay = today;
        OzyXManager::instance->FetchUsersSeasonProgression(m_fetchSeasonStaticData->data.id, true);
    }
}

std::string SeasonManager::GetName() const { return m_fetchSeasonStaticData ? m_fetchSeasonStaticData->data.name : ""; }

engine::TimeSpan SeasonManager::timeRemaining() const { return dt_endTime - OzyX::GameData::ServerNow(); }

// The file's dates may be those of the season before; its length is the same.
engine::TimeSpan SeasonManager::GetTimeToWeek(int week) const {
    const auto& file = m_fetchSeasonStaticData->data;
    const auto start = engine::DateTime::Parse(file.start_time), end = engine::DateTime::Parse(file.end_time);
    if (!start || !end) return {};
    const engine::DateTime begin = dt_endTime - (*end - *start);
    const engine::DateTime weekStart = begin + engine::TimeSpan::FromDays(7 * (week - 1));
    return std::max(weekStart - OzyX::GameData::ServerNow(), engine::TimeSpan());
}
