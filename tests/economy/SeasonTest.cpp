// Seasons from their first day to their end, with and without the pass.
#include "ServiceTest.h"

#include "game/backend/ozyx/ResopnseCode.h"
#include "game/records/InboxData.h"
#include "game/records/PublicId.h"
#include "game/records/SeasonData.h"
#include "game/records/UsersChallengeProgression.h"
#include "service/Content.h"
#include "service/Receipt.h"
#include "service/Season.h"

using namespace OzyX;

namespace {

// One player goes through seasons of 28 days while the clock is moved under the service. Complete
// reports enough progress for the open challenges, the claims then turn it into points and
// rewards, and Gifts shows what the service sent by letter when a season ended with something
// left. Where points alone matter, the tests write them into the account with Change instead of
// earning them.
class SeasonTest : public ServiceTest {
protected:
    // Its id is used in requests of later seasons as well: the content stays the same while the
    // dates move on.
    const FetchSeasonStaticDataData& m_season = service::Content::Get().season;

    FetchUsersSeasonProgressionData Progress() {
        return Ask<FetchUsersSeasonProgressionData>("FetchUsersSeasonProgression", {m_season.id});
    }
    // The progress of a million is meant to exceed any goal, and the count of completed ones is
    // checked against the reports. The reports are returned so that a test can claim by their ids.
    std::vector<UsersChallengeProgression> Complete() { // everything that is open
        std::vector<UsersChallengeProgression> reports;
        for (const auto& each : Progress().challenges) reports.push_back({each.challenge_id, 1e6f, true});
        const auto told =
            Ask<SetUsersChallengeProgressionData>("SetUsersChallengeProgression", {}, engine::ToJson(reports));
        EXPECT_EQ(told.completed.size(), reports.size());
        return reports;
    }
    int ClaimMilestone(int level, const char* type) {
        return Code("ClaimMilestoneRewards", {m_season.id, std::to_string(level), type});
    }
    // Tests take the size before and then index from there, so they rely on new letters standing
    // behind the old ones.
    std::vector<InboxMessagesResults> Gifts() {
        return Ask<InboxMessages>("ListInboxMessages", {}, "", {{"msg_type", "1"}, {"delete_status", "not_deleted"}})
            .results;
    }
    // Price and time keep their defaults here. The order id decides whether the service sees a new
    // payment or one it already knows.
    int BuyPass(const std::string& order) {
        const service::Receipt receipt{order, m_season.package_ids.android, PublicId(Profile().id)};
        return Code("BuySeasonPass", {m_season.id},
                    engine::ToJson(service::Proof{receipt, service::Sign(receipt, StoreKey)}));
    }
};

TEST_F(SeasonTest, CanBePlayedToItsLastTierAndEachRewardComesOnce) {
    EXPECT_EQ(ClaimMilestone(1, "base"), ResopnseCode::ERR_USER_NOT_ELIGIBLE);
    std::set<int> claimed;
    const std::string& premium = m_season.challenges.weekly_challenges[0].challenges.back().id;
    // The clock moves in the loop's last part, so after day 28 it stands at 08:00 on the first day
    // of the next season.
    for (int day = 1; day <= 28; ++day, Pass(24)) {
        EXPECT_EQ(Progress().day, std::to_string(day));
        // The code is left unchecked because refusals belong here: until the pass is bought on day
        // 20, premium challenges cannot be claimed.
        for (const auto& each : Complete()) Code("ClaimChallengeRewards", {each.challenge_id});
        // The list is a snapshot from before the claims. The loop holds on to the temporary reply
        // because it iterates over a member of it.
        for (const auto& each : Progress().milestone_details.milestones)
            if (each.can_claim_base_reward) {
                EXPECT_EQ(ClaimMilestone(each.level, "base"), 200);
                EXPECT_EQ(ClaimMilestone(each.level, "base"), ResopnseCode::ERR_REWARD_ALREADY_CLAIMED);
                // The second claim above covers the same day; the set covers all days, and its
                // size at the end shows that every tier was reached.
                EXPECT_TRUE(claimed.insert(each.level).second);
            }
        // The pass also opens what was reached before it was bought: the challenge completed and
        // the tier reached without it are refused first and paid right after. A second pass fails
        // on the count even with a fresh order id.
        if (day == 20) {
            EXPECT_EQ(ClaimMilestone(1, "premium"), ResopnseCode::ERR_USER_NOT_ELIGIBLE);
            EXPECT_EQ(Code("ClaimChallengeRewards", {premium}), ResopnseCode::ERR_USER_NOT_ELIGIBLE);
            EXPECT_EQ(BuyPass("one"), 200);
            EXPECT_EQ(Code("ClaimChallengeRewards", {premium}), 200);
            EXPECT_EQ(BuyPass("two"), ResopnseCode::ERR_PURCHASE_COUNT);
            EXPECT_EQ(ClaimMilestone(1, "premium"), 200);
            EXPECT_EQ(ClaimMilestone(1, "premium"), ResopnseCode::ERR_REWARD_ALREADY_CLAIMED);
        }
    }
    EXPECT_EQ(claimed.size(), m_season.milestones.size());
    EXPECT_EQ(Progress().day, "1") << "the next season has begun";
    EXPECT_EQ(Progress().season_end_time, "2026-03-26T00:00:00Z");
    EXPECT_FALSE(Profile().has_season_pass);
    // The pass is gone by now, so this refusal comes from the old order id alone; a new id
    // succeeds.
    EXPECT_EQ(BuyPass("one"), ResopnseCode::ERR_DUPLICATE_ORDER);
    EXPECT_EQ(BuyPass("three"), 200);
    // Exactly the first tier's points are enough to reach it.
    Change([this](service::Account& account) { account.ChangeScores().FLAGS = m_season.milestones[0].flags; });
    for (const char* type : {"base", "premium"}) EXPECT_EQ(ClaimMilestone(1, type), 200) << "each season anew";
}

TEST_F(SeasonTest, WhatNobodyClaimedComesToTheInboxOnce) {
    const auto reports = Complete();
    ASSERT_EQ(Code("ClaimChallengeRewards", {reports[0].challenge_id}), 200);
    // Adds to the points instead of setting them, which keeps those of the challenge just claimed.
    Change([this](service::Account& account) { account.ChangeScores().FLAGS += m_season.milestones[0].flags; });
    ASSERT_EQ(ClaimMilestone(1, "base"), 200);
    const std::size_t before = Gifts().size();
    // 84 days are three whole seasons, from 29 January to 23 April. Nothing calls the service
    // meanwhile, so it has to catch up on three endings after the restart, and still sends two
    // letters: the unclaimed rewards and the league's prize.
    Pass(3 * 28 * 24); // the service is off for more than a season
    Restart();
    const auto gifts = Gifts();
    ASSERT_EQ(gifts.size(), before + 2);
    const RewardItem& left = gifts[before].content.reference_id.attribs.reward_items;
    EXPECT_EQ(Units(*left.currency, "ARENA_RACE_KEY"), 2) << "of the week's first challenge";
    EXPECT_EQ(Units(*left.currency, "KORINNA_ENHANCER"), 4) << "of the second tier, which only these points reach";
    EXPECT_EQ(Units(*left.currency, "MORTVALE_ENHANCER"), 0) << "of the first tier, which was claimed";
    EXPECT_TRUE(Items(left.score).empty()) << "its points count no more";
    EXPECT_EQ(Profile().scores.FLAGS, 0);
    EXPECT_EQ(Code("ClaimChallengeRewards", {reports[1].challenge_id}), ResopnseCode::ERR_CHALLENGE_NOT_COMPLETE);

    // Prepares the next ending: with these trophies the prize at the bottom of this test is that
    // of a higher league.
    Change([](service::Account& account) { account.ChangeScores().TROPHY = 500; });
    EXPECT_EQ(Ask<NewLeagueSystem::LeagueUserProgressionData>("LeagueUserProgression").season_end_tier, 1);

    const int gems = Units("GEMS");
    for (std::size_t i = before; i < gifts.size(); ++i) {
        EXPECT_EQ(Code("ClaimRewardInMessage", {gifts[i].id}), 200);
        EXPECT_EQ(Code("ClaimRewardInMessage", {gifts[i].id}), ResopnseCode::ERR_ALREADY_CLAIMED);
    }
    EXPECT_EQ(Units("GEMS"), gems + 5) << "the first league's prize";
    // From 23 April back to 24 March, before two endings that are already settled. Neither the
    // restart there nor passing both endings again may add a letter; the next one comes with the
    // new ending 28 days later.
    Pass(-30 * 24);        // somebody turns the clock back, and forward again
    service::SetClock({}); // in another run
    Restart();
    EXPECT_EQ(Gifts().size(), before + 2);
    Pass(30 * 24);
    EXPECT_EQ(Gifts().size(), before + 2);
    Pass(28 * 24);
    const RewardItem prize = Gifts().at(before + 2).content.reference_id.attribs.reward_items;
    EXPECT_EQ(Units(*prize.currency, "COIN"), 1200) << "the fourth league's";
}

TEST_F(SeasonTest, AGameThatRunsPastMidnightLosesNoProgress) {
    // The report is written on one day and sent on the next. The unknown id beside the real one is
    // passed over and does not spoil the rest.
    const auto reports = engine::ToJson(std::vector<UsersChallengeProgression>{
        {Progress().challenges[0].challenge_id, 1e6f, true}, {"GONE", 1, false}});
    Pass(24);
    const auto told = Ask<SetUsersChallengeProgressionData>("SetUsersChallengeProgression", {}, reports);
    ASSERT_EQ(told.completed.size(), 1u);
    EXPECT_EQ(Code("ClaimChallengeRewards", {told.completed[0]}), 200);
    // A lower number than the stored one must leave the stored one as it is.
    const std::string old = R"([{"challenge_id":")" + told.completed[0] + R"(","progression":0}])";
    EXPECT_EQ(Ask<SetUsersChallengeProgressionData>("SetUsersChallengeProgression", {}, old).challenges[0].progression,
              told.challenges[0].progression)
        << "a report that comes late takes nothing back";
    // An unknown id is an error when the report holds nothing else, while an empty report is
    // accepted.
    EXPECT_EQ(Code("SetUsersChallengeProgression", {}, R"([{"challenge_id":"GONE"}])"),
              ResopnseCode::ERR_INVALID_CHALLENGE_ID);
    EXPECT_EQ(Code("SetUsersChallengeProgression", {}, "[]"), 200);
    EXPECT_EQ(Code("SetUsersChallengeProgression", {}, R"([{"challenge_id":"DAILY_28_1"}])"), 200)
        << "of a season that ended during the race";
}

TEST_F(SeasonTest, ThePassEndsWithASuperstarWhomThePlayerLacks) {
    const Milestone& last = m_season.milestones.back();
    const std::string& usual = Items(last.season_pass_reward.reward_items.inventory).at(0).id;
    // Asks the service each time, since its choice depends on whom the player has and on what was
    // claimed.
    const auto offered = [this] { return Items(Progress().last_pass_reward->inventory).at(0).id; };
    const auto has = [this](const std::string& superstar) {
        bool isOwned = false;
        Change([&](service::Account& account) { isOwned = account.GetSuperstars().contains(superstar); });
        return isOwned;
    };
    const auto reachLast = [&](const char* order) {
        EXPECT_EQ(BuyPass(order), 200);
        Change([&](service::Account& account) { account.ChangeScores().FLAGS = last.flags; });
    };
    EXPECT_EQ(offered(), usual);
    // The player now has the superstar that the content names for the last tier, which forces the
    // service to choose another.
    Change([&](service::Account& account) { account.Give(last.season_pass_reward.reward_items); });
    reachLast("one");
    const std::string claimed = offered();
    EXPECT_FALSE(has(claimed));
    EXPECT_EQ(ClaimMilestone(last.level, "premium"), 200);
    EXPECT_TRUE(has(claimed));
    EXPECT_EQ(offered(), claimed) << "still shown on the tier";
    const std::string level = std::to_string(last.level);
    RewardItem written;
    // The service keeps the claimed choice under season_pass and the level. Without that entry it
    // falls back to the content's superstar; it is put back afterwards so that the rest runs on a
    // normal account.
    Change([&](service::Account& account) {
        written = account.Load<RewardItem>("season_pass", level);
        account.Delete("season_pass", level);
    });
    EXPECT_EQ(offered(), usual) << "claimed before it was written down";
    Change([&](service::Account& account) { account.Save("season_pass", written, level); });

    Pass(28 * 24);
    reachLast("two");
    const std::string left = offered();
    EXPECT_FALSE(has(left));
    Pass(28 * 24);
    Progress();
    // The player gets the very superstar that the letter would bring. The letter must then hold
    // one whom he still lacks, which the loop below checks before and after claiming.
    Change([&](service::Account& account) { // before the letter is opened
        RewardItem reward;
        reward.inventory = {{left, 1}};
        account.Give(reward);
    });
    // Without this count the loop would also pass if no letter held a superstar.
    int sent = 0;
    for (const auto& gift : Gifts())
        for (const GameItem& item : Items(gift.content.reference_id.attribs.reward_items.inventory)) {
            ++sent;
            EXPECT_FALSE(has(item.id));
            EXPECT_EQ(Code("ClaimRewardInMessage", {gift.id}), 200);
            EXPECT_TRUE(has(item.id));
        }
    EXPECT_EQ(sent, 1);
}

// Installed games fetch the file again for each season, and learn its dates from it.
TEST_F(SeasonTest, TheServedFilesTellItsDates) {
    // Gives a content file as the service would serve it at the current time of the test's clock.
    const auto read = [](const std::string& name) {
        return service::WriteSeasonTime(name, engine::ReadFile(engine::GameFolder() + "content/" + name));
    };
    const auto season = engine::FromJson<FetchSeasonStaticData>(read("season.json"))->data;
    EXPECT_EQ(season.start_time, "2026-01-29T00:00:00Z");
    EXPECT_EQ(season.end_time, "2026-02-26T00:00:00Z");
    EXPECT_EQ(season.milestones.size(), m_season.milestones.size());
    EXPECT_EQ(season.name, "KEY_SEASON_SALT_AND_THUNDER") << "the second of the list";
    // The text must stay the same through 25 February, the season's last day, and differ on the
    // 26th, when the next one begins.
    const std::string versions = read("master_config.json");
    Pass(27 * 24);
    EXPECT_EQ(read("master_config.json"), versions);
    Pass(24);
    EXPECT_NE(read("master_config.json"), versions);
    EXPECT_EQ(read("market.json"), engine::ReadFile(engine::GameFolder() + "content/market.json"));
}

} // namespace
