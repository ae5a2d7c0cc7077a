#include "Season.h"

#include "Clock.h"
#include "Content.h"
#include "Inbox.h"
#include "League.h"
#include "Random.h"
#include "Superstars.h"

#include <algorithm>
#include <utility>

namespace service {

namespace {

struct LastSeason { // in which the player was seen
    int round = -1;
    int endTier = 0; // the player's league when the one before it ended
    FIELDS(round, endTier)
};

// Collects the challenges' unclaimed rewards. Their points count at once, for milestones.
RewardItem TakeChallenges(Account& account) {
    RewardItem left;
    for (const std::string& id : account.GetNames("challenge")) {
        const auto progress = account.Load<ChallengeProgress>("challenge", id);
        const FetchSeasonStaticDataChallenge* challenge = FindChallenge(id);
        account.Delete("challenge", id);
        if (!progress.is_completed || progress.is_claimed || !challenge) continue;
        if (challenge->is_premium && !account.profile.has_season_pass) continue;
        RewardItem reward = challenge->reward_items, points;
        std::swap(points.score, reward.score);
        account.Give(points);
        Add(left, reward);
    }
    return left;
}

RewardItem TakeMilestones(Account& account) {
    RewardItem left;
    for (const Milestone& each : Content::Get().season.milestones) {
        const std::string level = std::to_string(each.level);
        const bool isReached = account.profile.scores.FLAGS >= each.flags;
        if (isReached && !account.IsMarked("season_base", level)) Add(left, each.base_reward.reward_items);
        if (isReached && account.profile.has_season_pass && !account.IsMarked("season_premium", level))
            Add(left, GetPassReward(account, each));
        account.Delete("season_base", level);
        account.Delete("season_premium", level);
        account.Delete("season_pass", level);
    }
    return left;
}

// The superstar itself, or another one with as many stars for whoever has it.
std::string ReplaceOwned(const Account& account, const std::string& superstar) {
    const auto& own = account.GetSuperstars();
    const auto* offered = Superstars::Get().Find(superstar);
    if (!offered || !own.contains(superstar)) return superstar;
    for (const auto& group : Superstars::Get().GetGroups())
        for (const auto& each : group.stars)
            if (each->star == offered->star && !own.contains(each->data.character_id)) return each->data.character_id;
    return superstar;
}

bool IsEmpty(const RewardItem& reward) {
    return Items(reward.inventory).empty() && Items(reward.currency).empty() && Items(reward.energy).empty() &&
           Items(reward.lootbox).empty() && Items(reward.score).empty();
}

void EndSeason(Account& account, int round) {
    RewardItem left = TakeChallenges(account);
    Add(left, TakeMilestones(account));
    if (!IsEmpty(left)) SendGift(account, "LEFT_BEHIND", round, left);
    const auto& tiers = Content::Get().league.league_tiers;
    const auto& prize = tiers[static_cast<std::size_t>(GetTier(account.profile.scores.TROPHY) - 1)].season_end_rewards;
    if (prize) SendGift(account, "SEASON_END", round, prize->reward_items);

    PlayerLevelDetails& scores = account.ChangeScores();
    scores.FLAGS = scores.SEASON_FIRST_RANK = scores.SEASON_TOTAL_MATCH = scores.SEASON_TOTAL_WIN =
        scores.SEASON_TOTAL_KNOCKOUT = 0;
    account.profile.has_season_pass = false;
}

struct VersionEntry {
    int version = 0;
    std::string file_name, id;
    FIELDS(version, file_name, id)
};

using Parts = engine::Table<engine::JsonText>;

template <class T>
T Read(const std::string& json) {
    std::string error;
    auto record = engine::FromJson<T>(json, &error);
    if (!record) throw std::runtime_error("a served file cannot be read: " + error);
    return *std::move(record);
}

} // namespace

SeasonTime GetSeasonTime() {
    static const engine::DateTime first = engine::DateTime::Parse(Content::Get().season.start_time).value();
    const int days = Content::Get().economy.season_days;
    const int round = std::max(0, static_cast<int>((Now() - first).TotalDays() / days));
    const engine::DateTime start = first + engine::TimeSpan::FromDays(round * days);
    const auto& names = Content::Get().economy.season_names;
    return {round, start, start + engine::TimeSpan::FromDays(days),
            "KEY_SEASON_" + names.at(static_cast<std::size_t>(round) % names.size())};
}

const FetchSeasonStaticDataChallenge* FindChallenge(const std::string& id) {
    const auto find = [&id](const auto& lists) -> const FetchSeasonStaticDataChallenge* {
        for (const auto& list : lists)
            if (const auto* found = FindBy(list.challenges, &FetchSeasonStaticDataChallenge::id, id)) return found;
        return nullptr;
    };
    const SeasonChallenges& all = Content::Get().season.challenges;
    if (const auto* daily = find(all.daily_challenges)) return daily;
    if (const auto* weekly = find(all.weekly_challenges)) return weekly;
    return find(all.new_user_challenges);
}

RewardItem GetPassReward(const Account& account, const Milestone& tier) {
    const auto claimed = account.Load<RewardItem>("season_pass", std::to_string(tier.level));
    if (!IsEmpty(claimed)) return claimed;
    RewardItem reward = tier.season_pass_reward.reward_items;
    if (!account.IsMarked("season_premium", std::to_string(tier.level))) ReplaceOwned(account, reward);
    return reward;
}

void ReplaceOwned(const Account& account, RewardItem& reward) {
    if (reward.inventory)
        for (GameItem& item : *reward.inventory) item.id = ReplaceOwned(account, item.id);
}

// After several seasons, only the one in which the player last rode can have rewards left.
void FollowSeason(Account& account) {
    auto season = account.Load<LastSeason>("season");
    const int round = GetSeasonTime().round, last = std::exchange(season.round, round);
    if (round == last) return;
    const bool isOver = 0 <= last && last < round; // else a new player, or a new calendar
    if (isOver) season.endTier = GetTier(account.profile.scores.TROPHY);
    account.Save("season", season);
    if (!isOver) return;
    EndSeason(account, last);
    SendNews(account, "SEASON_OVER");
    SendNews(account, "SEASON_START");
}

int GetSeasonEndTier(const Account& account) { return account.Load<LastSeason>("season").endTier; }

std::string WriteSeasonTime(const std::string& fileName, std::string file) {
    if (fileName == "season.json") {
        auto season = Read<FetchSeasonStaticData>(file);
        const SeasonTime time = GetSeasonTime();
        season.data.name = time.name;
        season.data.description = time.name + "_DESC";
        season.data.start_time = time.start.ToText();
        season.data.end_time = time.end.ToText();
        return engine::ToJson(season);
    }
    if (fileName != "master_config.json") return file;
    auto master = Read<Parts>(file);
    auto data = Read<Parts>(master.At("data").text);
    auto entry = Read<VersionEntry>(data.At("season").text);
    entry.version += GetSeasonTime().round;
    data["season"].text = engine::ToJson(entry);
    master["data"].text = engine::ToJson(data);
    return engine::ToJson(master);
}

} // namespace service
