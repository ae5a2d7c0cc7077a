// The league from its first milestone to its last, and its opponents.
#include "ServiceTest.h"

#include "game/backend/ozyx/ResopnseCode.h"
#include "game/records/NewLeagueSystem.h"
#include "service/League.h"

using namespace NewLeagueSystem;
namespace ResopnseCode = OzyX::ResopnseCode;

namespace {

using LeagueTest = ServiceTest;

TEST_F(LeagueTest, ItsRoadCanBeWalkedToTheEndAndEachRewardComesOnce) {
    const auto league = Ask<CurrentLeaguesDetailsData>("CurrentLeaguesDetails");
    EXPECT_EQ(league.season_end_time, "2026-02-26T00:00:00Z");
    const auto claim = [&](int level) {
        return Code("ClaimMilestoneRewards", {league.id, std::to_string(level), "base"});
    };
    for (std::size_t i = 0; i < league.milestones.size(); ++i) {
        const MilestonesItem& milestone = league.milestones[i];
        // Each milestone is tried before its trophies are there, so this also shows that the
        // trophies of the one before do not suffice.
        EXPECT_EQ(claim(milestone.level), ResopnseCode::ERR_USER_NOT_ELIGIBLE);
        // Set to exactly the number asked for: reaching it is enough, it need not be passed.
        Change([&](service::Account& account) { account.ChangeScores().TROPHY = milestone.flags; });
        EXPECT_TRUE(
            Ask<LeagueUserProgressionData>("LeagueUserProgression").user_milestone.milestones[i].can_claim_base_reward);
        EXPECT_EQ(claim(milestone.level), 200);
        // The second claim changes nothing in the account, but gets a code of its own, different
        // from the one for too few trophies.
        EXPECT_EQ(claim(milestone.level), ResopnseCode::ERR_REWARD_ALREADY_CLAIMED);
    }
    const auto end = Ask<LeagueUserProgressionData>("LeagueUserProgression");
    EXPECT_EQ(end.user_state.tier_no, league.max_league_tier);
    // Pass counts in hours, so this is four weeks.
    Pass(28 * 24);
    EXPECT_EQ(claim(1), ResopnseCode::ERR_REWARD_ALREADY_CLAIMED) << "the road is walked once, not once a season";
}

TEST_F(LeagueTest, ARewardThatWaitsOutlivesALostRace) {
    const auto league = Ask<CurrentLeaguesDetailsData>("CurrentLeaguesDetails");
    const MilestonesItem& first = league.milestones.front();
    // The trophies first reach the milestone exactly and then fall one below it, as after a lost
    // race: with a milestone at 50 they would be 50, then 49.
    for (const int change : {0, -1})
        Change([&](service::Account& account) { account.ChangeScores().TROPHY = first.flags + change; });
    const std::string level = std::to_string(first.level);
    EXPECT_EQ(Code("ClaimMilestoneRewards", {league.id, level, "base"}), 200);
    const auto road = Ask<LeagueUserProgressionData>("LeagueUserProgression").user_milestone.milestones;
    // A claimed milestone stays completed but offers nothing more, and the next one is still
    // untouched.
    EXPECT_TRUE(road[0].is_completed && !road[0].can_claim_base_reward);
    EXPECT_FALSE(road[1].is_completed);
}

TEST_F(LeagueTest, ItsRidersRiseAndFallRaceByRace) {
    const auto first = service::GetRivals();
    auto before = first;
    int raced = 0, passed = 0;
    for (int hour = 0; hour < 7 * 24; ++hour) {
        Pass(1);
        const auto now = service::GetRivals();
        // Riders are compared by their index, so GetRivals has to return them in the same order
        // each time.
        for (std::size_t i = 0; i < now.size(); ++i) {
            EXPECT_LE(std::abs(now[i].trophies - before[i].trophies), 60) << "no more than two races bring";
            // Adds 1 for each rider whose trophies changed within the hour, whether up or down.
            raced += now[i].trophies != before[i].trophies;
        }
        before = now;
    }
    // After the loop, "before" holds the last hour. A pair counts when a rider now has more
    // trophies than the next in the list. This means overtaking because the list begins with the
    // weakest.
    for (std::size_t i = 1; i < first.size(); ++i) passed += before[i].trophies < before[i - 1].trophies;
    EXPECT_GT(raced, 5000);
    EXPECT_GT(passed, 10) << "overtook the next";

    const auto board = Ask<LeaderboardData>("Leaderboard");
    EXPECT_EQ(board.overall.size(), first.size() + 1);
    // Ranks begin at 1 and the list at 0, so the player of rank 1 is entry 0.
    EXPECT_EQ(board.overall.at(static_cast<std::size_t>(board.local.rank - 1)).profile_id, Profile().id);
    // Equal scores may stand side by side; only a rise further down the board is wrong.
    for (std::size_t i = 1; i < board.overall.size(); ++i)
        EXPECT_LE(board.overall[i].score, board.overall[i - 1].score);
}

} // namespace
