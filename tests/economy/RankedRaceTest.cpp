// Ranked races: changes of the league, and the costs of races that are never finished.
#include "ServiceTest.h"

#include "engine/core/World.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/records/EndRace.h"
#include "game/records/JsonMatchMakingApi.h"
#include "game/records/NewLeagueSystem.h"
#include "game/records/RaceChestData.h"
#include "game/records/StartRace.h"

#include <algorithm>

using namespace OzyX;

namespace {

// Plays races against the service without the game: Start searches and begins a match, Win writes
// its result, and a call of EndRace hands it in. Race and Lose do all three. A test that leaves a
// race unfinished calls Start alone.
class RankedRaceTest : public ServiceTest {
protected:
    RankedRaceTest() { Code("CharacterSelection", {}, R"({"selected_character":"KORINNA_STAR_1"})"); }

    std::vector<JsonMatchMakingApi::MatchData> Search(const std::string& race = "RANKED_RACING_BRAWL") {
        return Ask<std::vector<JsonMatchMakingApi::MatchData>>("MatchmakingAPI", {race, "0"});
    }
    std::string Start(const std::string& race = "RANKED_RACING_BRAWL") {
        // Only the latest race is remembered. A result needed later must be built with Win before
        // the next Start.
        m_racers.clear();
        for (const auto& racer : Search(race)) m_racers.push_back(racer.id);
        const RaceStartUserList opponents{{m_racers.begin() + 1, m_racers.end()}};
        return Ask<StartRaceResponceData>("StartRace", {race}, engine::ToJson(opponents)).match_id;
    }
    // Gives places by the order of m_racers, beginning with 1. A test changes who wins by
    // reordering that list between Start and this call.
    std::string Win() const {
        EndRaceRankList result;
        for (const std::string& id : m_racers)
            result.users.push_back({id, static_cast<int>(result.users.size()) + 1, 60});
        return engine::ToJson(result);
    }
    void Lose() {
        const std::string match = Start();
        // Turned round, the list has the player at its end, so the result from Win gives them the
        // last place.
        std::ranges::reverse(m_racers);
        Pass(0.1);
        Ask<EndRaceResponceData>("EndRace", {match}, Win());
    }
    EndRaceResponceData Race() {
        const std::string match = Start();
        // A tenth of an hour: the race takes six minutes on the service's clock.
        Pass(0.1);
        return Ask<EndRaceResponceData>("EndRace", {match}, Win());
    }
    PlayerLevelDetails Scores() { return Profile().scores; }

    // The racers of the latest match in the order in which they finish; the player comes first
    // unless a test moves them.
    std::vector<std::string> m_racers;
};

TEST_F(RankedRaceTest, GivenUpCountsAsALastPlaceUnlessItsResultComesAfterAll) {
    for (int i = 0; i < 4; ++i) Race(); // to the second league: the first takes no trophies
    const int trophies = Scores().TROPHY;
    const std::string left = Start(), result = Win();
    Pass(0.1);
    // Searching twice and then starting must settle the abandoned race only once: four wins and
    // one loss make five matches.
    Search(), Search();
    Start();
    EXPECT_LT(Scores().TROPHY, trophies);
    EXPECT_EQ(std::tuple(Scores().TOTAL_MATCH, Scores().TOTAL_LOSE), std::tuple(5, 1));
    Search(), Search(); // it never ran
    EXPECT_EQ(Scores().TOTAL_MATCH, 5);

    const auto late = Ask<EndRaceResponceData>("EndRace", {left}, result);
    // The loss is taken back in full before the win is added.
    EXPECT_EQ(Scores().TROPHY, trophies + late.trophy_won);
    EXPECT_EQ(std::tuple(Scores().TOTAL_MATCH, Scores().TOTAL_LOSE), std::tuple(5, 0));
}

TEST_F(RankedRaceTest, AShortRaceWhoseResultComesAfterTheNextSearchCounts) {
    // Reads the stored value from the account at each call, so refunds and charges show at once.
    const auto stamina = [this] {
        int now = 0;
        Change([&](const service::Account& account) { now = account.GetSuperstar("KORINNA_STAR_1").stamina; });
        return now;
    };
    const int fresh = stamina();
    const std::string match = Start(), result = Win();
    const int tired = stamina();
    Pass(0.005); // 18 seconds
    // The next search gives the stamina back, since so short a race may never have begun.
    Search(), Search();
    EXPECT_EQ(stamina(), fresh) << "it may never have run";
    EXPECT_GT(Ask<EndRaceResponceData>("EndRace", {match}, result).trophy_won, 0);
    // The result proves that the race did run, so the refund is taken back along with the win.
    EXPECT_EQ(stamina(), tired);
}

TEST_F(RankedRaceTest, ARefundNeverOverfillsASuperstar) {
    int most = 0;
    Change([&](const service::Account& account) { most = account.GetSuperstar("KORINNA_STAR_1").stamina; });
    Start();
    // The race has already taken its stamina. With the superstar filled up to one below the full
    // value in the meantime, a whole refund would go beyond it and has to stop there.
    Change([&](service::Account& account) { account.ChangeSuperstar("KORINNA_STAR_1").stamina = most - 1; }); // a pack
    Search();
    Change([&](const service::Account& account) { EXPECT_EQ(account.GetSuperstar("KORINNA_STAR_1").stamina, most); });
}

TEST_F(RankedRaceTest, ASuperstarThatTheContentNoLongerHasStillRaces) {
    Change([](service::Account& account) {
        SuperStarDetails old = account.GetSuperstar("KORINNA_STAR_1");
        // The record is a copy under an id of its own, so the superstar is owned although the
        // content does not describe it.
        old.item_id = "VETERAN_STAR_1";
        account.Save("superstar", old, old.item_id);
    });
    Code("CharacterSelection", {}, R"({"selected_character":"VETERAN_STAR_1"})");
    EXPECT_EQ(Race().selected_char->item_id, "VETERAN_STAR_1");
}

// Each start refunds the stamina of an unfinished race before it.
TEST_F(RankedRaceTest, RacesThatWereLeftAtOnceAreNotWonForNothing) {
    std::vector<std::pair<std::string, std::string>> left;
    for (int i = 0; i < 20; ++i) {
        const std::string match = Start();
        // Each result is kept with its match, because the next Start replaces the racers it is
        // made from.
        left.emplace_back(match, Win());
    }
    const auto count = [&] {
        // Hands in each result that is left and drops those that were accepted, so a second call
        // tries only the refused ones. The number returned is that of the accepted.
        return std::erase_if(left, [&](const auto& race) { return Code("EndRace", {race.first}, race.second) == 200; });
    };
    const auto counted = count();
    EXPECT_GT(counted, 0u);
    // Every accepted result has to be paid for with stamina again, so one superstar cannot redeem
    // even half of the twenty at once.
    EXPECT_LT(counted, 10u);
    Pass(24);
    EXPECT_GT(count(), 0u) << "the others wait until the superstar has rested";
}

TEST_F(RankedRaceTest, GivenUpCostsNothingWhereNoTrophiesAreRaced) {
    Start("UNRANKED_RACING_BRAWL");
    Pass(0.1);
    Start("UNRANKED_RACING_BRAWL");
    EXPECT_EQ(Scores().TOTAL_MATCH, 0);
}

TEST_F(RankedRaceTest, WhoeverLeavesIsLastAndTakesNothingAlong) {
    Change([](service::Account& account) { account.ChangeScores().LEVEL = 20; });
    // Quitting comes first, while the stored cash is still 0. In the other order the 700 of the
    // finished race would hide whether quitting had added anything.
    for (const auto& [hasQuit, cash] : {std::pair{true, 0}, {false, 700}}) {
        const std::string match = Start("RANKED_VAULTRUN");
        // The result is read back from its text to add the cash and the mark for quitting, which
        // Win does not set.
        auto result = *engine::FromJson<EndRaceRankList>(Win());
        result.scores.CASH = 700;
        result.has_quit = hasQuit;
        const auto end = Ask<EndRaceResponceData>("EndRace", {match}, engine::ToJson(result));
        EXPECT_EQ(Scores().VAULTRUN_CASH, cash);
        EXPECT_EQ(end.trophy_won, hasQuit ? 0 : 30);
        EXPECT_EQ(Items(end.results[0].reward_items.currency).size(), hasQuit ? 0u : 2u) << "coins and a surprise";
        // Only the finished race leaves a reward for an advertisement.
        EXPECT_EQ(Code("RaceEndADRewardAPI") == 200, !hasQuit);
    }
    // The race that was quit counts as a match too.
    EXPECT_EQ(Scores().VAULTRUN_TOTAL_MATCH, 2);
}

TEST_F(RankedRaceTest, RacesThatBeginInTheBonusHoursBringOneMoreKey) {
    const auto more = [this] { // usual rewards have two or none
        // Odd means a key from the bonus: 0 + 1 or 2 + 1 leaves 1, while the usual 0 or 2 leaves
        // 0.
        return Units(Race().results.front().reward_items.currency.value(), "ARENA_RACE_KEY") % 2;
    };
    // Each Race moves the clock on by six minutes. The first begins at 17:57 and ends at 18:03, so
    // the start decides and not the end.
    Pass(9.95);
    EXPECT_EQ(more(), 0) << "17:57";
    EXPECT_EQ(more(), 1) << "18:03";
    // The second race ended at 18:09, and 1.8 hours are 108 minutes, which makes 19:57. This race
    // ends after eight but still earns the key.
    Pass(1.8);
    EXPECT_EQ(more(), 1) << "19:57";
    EXPECT_EQ(more(), 0) << "20:03";
}

TEST_F(RankedRaceTest, TheLongestStreakOfWonRacesIsKept) {
    // Two wins, a loss and one more win: the best streak is 2, the current one 1.
    Race(), Race(), Lose(), Race();
    EXPECT_EQ(Scores().BEST_WIN_STREAK, 2);
    Start(); // and gives up
    Pass(0.1);
    // The abandoned race broke the streak, so these two make 2. Had it been overlooked, they would
    // make 1 + 2 = 3.
    Race(), Race();
    EXPECT_EQ(Scores().BEST_WIN_STREAK, 2);
    Race();
    EXPECT_EQ(Scores().BEST_WIN_STREAK, 3);
}

TEST_F(RankedRaceTest, TheGameShowsAWinWhereTheServiceCountsOne) {
    Change([](service::Account& account) { account.ChangeScores().LEVEL = 20; });
    const engine::World world;
    GamePlayDataManager& shown = GamePlayDataManager::Instance();
    struct Mode {
        const char* race;
        RACE_MODE mode;
        // The last place that still counts as a win in this mode. The loop tries it and the place
        // right behind it.
        int lastWinner;
    };
    for (const auto& [race, mode, lastWinner] : {Mode{"RANKED_RACING_BRAWL", RACE_MODE::eRACING_BRAWL, 3},
                                                 {"RANKED_VAULTRUN", RACE_MODE::eVAULT_RUN, 3},
                                                 {"RANKED_RAPTURE_RAMPAGE", RACE_MODE::eRAPTURE_RAMPAGE, 1},
                                                 {"RANKED_LASTMANSTANDING", RACE_MODE::eLAST_MAN_STANDING, 1}})
        for (const int place : {lastWinner, lastWinner + 1}) {
            const int wins = Scores().TOTAL_WIN;
            const std::string match = Start(race);
            // Moves the player to the wanted place: for 3 they change with entry 2. For place 1
            // the entry is swapped with itself and nothing moves.
            std::swap(m_racers[0], m_racers[static_cast<std::size_t>(place - 1)]);
            Pass(1); // and rests
            Ask<EndRaceResponceData>("EndRace", {match}, Win());
            shown.m_selectedRaceMode = mode;
            // The difference is 1 for a win and 0 otherwise, and is compared with a truth value
            // that converts to the same numbers.
            EXPECT_EQ(Scores().TOTAL_WIN - wins, place == lastWinner) << race << " " << place;
            EXPECT_EQ(shown.GetWinStatus(place), place == lastWinner) << race << " " << place;
        }
    // Four modes with two races each make eight matches, and only one of the two brawls was won.
    EXPECT_EQ(std::tuple(Scores().TOTAL_MATCH, Scores().RACING_BRAWL_TOTAL_WIN), std::tuple(8, 1));
    shown.m_selectedGameMode = GAME_MODE::eCAMPAIGN;
    EXPECT_FALSE(shown.GetWinStatus(2)) << "the campaign goes on for the first alone";
}

TEST_F(RankedRaceTest, ALevelBeginsWithItsLastPoint) {
    // The second level begins at 150 points: 150 - 61 + 60 = 149 stays at level 1, while 150 - 60
    // + 60 = 150 reaches level 2.
    for (const auto& [missing, level] : {std::pair{61, 1}, {60, 2}}) { // the race brings 60
        Change([&, left = missing](service::Account& account) { account.ChangeScores().XP = 150 - left; });
        Race();
        EXPECT_EQ(Scores().LEVEL, level);
    }
}

TEST_F(RankedRaceTest, APromotionIsRewardedOnce) {
    const auto climb = [this] {
        // Puts the player back below the second league, so the second climb crosses the same
        // border again.
        Change([](service::Account& account) { account.ChangeScores().TROPHY = 70; });
        const int gems = Units("GEMS");
        const auto end = Race();
        EXPECT_EQ(Ask<NewLeagueSystem::LeagueUserProgressionData>("LeagueUserProgression").user_state.tier_no, 2);
        const RewardItem& reward = end.results[0].reward_items; // of the race itself
        const int told = end.rewards->claimed_reward ? Units(Items(end.rewards->claimed_reward->currency), "GEMS") : 0;
        // The gems gained, less those of the race itself, are what the promotion brought. They are
        // returned beside the number that the answer told the player, and the two must agree.
        return std::pair(Units("GEMS") - gems - Units(Items(reward.currency), "GEMS"), told);
    };
    EXPECT_EQ(climb(), std::pair(5, 5));
    // The league is reached again, but neither the wallet nor the answer has a second reward.
    EXPECT_EQ(climb(), std::pair(0, 0));
}

TEST_F(RankedRaceTest, EachRaceHasOneRewardForAnAdvertisement) {
    // Before any race there is nothing to claim, and the service answers with the same code as
    // after a claim.
    EXPECT_EQ(Code("RaceEndADRewardAPI"), ResopnseCode::ERR_REWARD_ALREADY_CLAIMED);
    Race();
    const auto reward = Ask<UnlockManualRaceChestData>("RaceEndADRewardAPI");
    EXPECT_FALSE(Items(reward.lootbox_output.currency).empty());
    // The wallet sent along with the reward must already include it, and so match the coins in the
    // account.
    EXPECT_EQ(Units(*reward.user_data->updated_wallet->currencies, "COIN"), Units("COIN"));
    EXPECT_EQ(Code("RaceEndADRewardAPI"), ResopnseCode::ERR_REWARD_ALREADY_CLAIMED);
}

} // namespace
