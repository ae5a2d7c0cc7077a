// A ranked race that nobody ends is lost, unless its result comes after all.
#include "ServiceTest.h"

#include "game/records/EndRace.h"
#include "game/records/JsonMatchMakingApi.h"
#include "game/records/StartRace.h"

namespace {

class GivenUpRaceTest : public ServiceTest {
protected:
    GivenUpRaceTest() { Code("CharacterSelection", {}, R"({"selected_character":"KORINNA_STAR_1"})"); }

    // Keeps the racers in the order of the search, for Win to use. The first is left out of the
    // opponents, because that entry stands for the player.
    std::string Start(const std::string& race = "RANKED_RACING_BRAWL") {
        m_racers.clear();
        for (const auto& racer : Ask<std::vector<JsonMatchMakingApi::MatchData>>("MatchmakingAPI", {race, "0"}))
            m_racers.push_back(racer.id);
        const RaceStartUserList opponents{{m_racers.begin() + 1, m_racers.end()}};
        return Ask<StartRaceResponceData>("StartRace", {race}, engine::ToJson(opponents)).match_id;
    }
    // Places follow the order of m_racers: the size is read before the entry is added, so the
    // first gets 1, the second 2. The player stands first and so wins.
    std::string Win() const {
        EndRaceRankList result;
        for (const std::string& id : m_racers)
            result.users.push_back({id, static_cast<int>(result.users.size()) + 1, 60});
        return engine::ToJson(result);
    }
    PlayerLevelDetails Scores() { return Profile().scores; }

    std::vector<std::string> m_racers;
};

TEST_F(GivenUpRaceTest, CountsAsALastPlaceOnce) {
    for (int i = 0; i < 4; ++i) { // as many wins as the second league takes
        const std::string match = Start();
        Pass(0.1);
        ASSERT_EQ(Code("EndRace", {match}, Win()), 200);
    }
    const int trophies = Scores().TROPHY;
    // The result has to be built before the next Start, which replaces m_racers with the racers of
    // another match.
    const std::string left = Start(), result = Win();
    Pass(0.1);
    // Starting another race is what settles the one left open.
    Start();
    EXPECT_LT(Scores().TROPHY, trophies);
    // Four wins and the abandoned race make five matches with one loss.
    EXPECT_EQ(std::tuple(Scores().TOTAL_MATCH, Scores().TOTAL_LOSE), std::tuple(5, 1));
    Ask<std::vector<JsonMatchMakingApi::MatchData>>("MatchmakingAPI", {"RANKED_RACING_BRAWL", "0"}); // never ran
    // Further searches must not count the second race, which was started but given no time to run.
    Ask<std::vector<JsonMatchMakingApi::MatchData>>("MatchmakingAPI", {"RANKED_RACING_BRAWL", "0"});
    EXPECT_EQ(Scores().TOTAL_MATCH, 5);

    const auto late = Ask<EndRaceResponceData>("EndRace", {left}, result);
    // The late result replaces the loss instead of adding to it: the trophies are those from
    // before it plus the win, and the matches remain five.
    EXPECT_EQ(Scores().TROPHY, trophies + late.trophy_won);
    EXPECT_EQ(std::tuple(Scores().TOTAL_MATCH, Scores().TOTAL_LOSE), std::tuple(5, 0));
}

TEST_F(GivenUpRaceTest, CostsNothingWhereNoTrophiesAreRaced) {
    Start("UNRANKED_RACING_BRAWL");
    Pass(0.1);
    // The same steps as in a ranked race, yet neither a match nor a loss is recorded.
    Start("UNRANKED_RACING_BRAWL");
    EXPECT_EQ(Scores().TOTAL_MATCH, 0);
}

} // namespace
