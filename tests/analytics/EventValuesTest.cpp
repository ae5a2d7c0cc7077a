// The values of single events, by their numbers.
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/campaign/CampaignManager.h"
#include "game/combat/Character.h"
#include "game/combat/abilities/WeaponHandler.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/records/DailyLoginData.h"
#include "game/records/MarketData.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "game/shell/FPS.h"
#include "game/shell/GameManager.h"
#include "tests/vehicles/RaceWorld.h"

#include "engine/core/Log.h"

#include <gtest/gtest.h>

using namespace engine;
using Helper = AnalyticsHandlerHelper;

namespace {

// Sends single analytics events through the static helper functions and compares chosen values
// with what is expected. A listener on OnEventSent stores each event in m_ear.heard, with the name
// at index 0 and value n at index n. Check clears that list, runs a case and demands one event or
// none; CheckEvent looks at one place, for a test that sends several in a row. The derived
// fixtures add the world or the race, whose state a test sets before it sends.
class EventValuesTest : public testing::Test {
protected:
    EventValuesTest() {
        SetLogOutput([](LogLevel, const std::string&) {}); // there is no server
        OzyX::AnalyticsHandler::OnEventSent.Add(&m_ear, [this](const auto& event) { m_ear.heard.push_back(event); });
    }
    // The output is set for the whole process, so the tests that follow would stay silent without
    // this.
    ~EventValuesTest() override { SetLogOutput({}); }

    using Values = std::map<std::size_t, std::string>;
    struct Case {
        std::function<void()> send;
        std::string name; // empty: no event is sent
        Values says;      // expected values by number; others are not checked
    };
    // The cases run in order on the same state. A wrong number of events ends the list, as ASSERT
    // leaves the function, while after a wrong value the next case still runs.
    void Check(const std::vector<Case>& cases) {
        for (const Case& each : cases) {
            m_ear.heard.clear();
            each.send();
            ASSERT_EQ(m_ear.heard.size(), each.name.empty() ? 0u : 1u) << each.name;
            if (!each.name.empty()) CheckEvent(0, each.name, each.says);
        }
    }
    void CheckEvent(std::size_t place, const std::string& name, const Values& says) {
        ASSERT_GT(m_ear.heard.size(), place) << name;
        EXPECT_EQ(m_ear.heard[place][0], name);
        for (const auto& [number, value] : says)
            EXPECT_EQ(m_ear.heard[place][number], value) << name << " param" << number;
    }

    struct Ear : Living {
        std::vector<OzyX::AnalyticsHandler::SentEvent> heard;
    } m_ear;
};

class MenuEventsTest : public EventValuesTest {
protected:
    MenuEventsTest() {
        m_world.NewObject("Data").Add<BackendDataManager>();
        m_world.NewObject("Game").Add<GameManager>();
    }
    World m_world;
};

// The bases are built in this order, so the log is silent and the listener in place before
// RaceWorld is built.
class RaceEventsTest : public EventValuesTest, protected RaceWorld {
protected:
    RaceEventsTest() : RaceWorld(4) {}
};

} // namespace

TEST_F(MenuEventsTest, OfTheStore) {
    const auto initiate = [](const char* source) {
        return [source] { Helper::Store_Purchase_Initiate("ID|Name|Kind", false, source, ""); };
    };
    const auto complete = [](const char* source, const JsonMarketData::VaskMarketItemBuy* reply) {
        return [source, reply] {
            Helper::Store_Purchase_Complete(reply, true, "ID|Name|Kind", source, "5", reply, false, true);
        };
    };
    JsonMarketData::VaskMarketItemBuy drawn, changed;
    // A reply with a slot output is reported by what was drawn: values 2 and 3 become COIN and
    // 100, not the offer ID|Name|Kind and its price 5.
    drawn.data.emplace().slot_output.currency = {{"COIN", 100}};
    drawn.data->slot_output.inventory.emplace();
    SuperStarDetails star;
    star.item_id = "A", star.item_code = "B", star.item_class = "C", star.units = 1, star.item_type = "D";
    // The same item twice is not merged: id, code and class are joined for each, A|B|C|A|B|C, and
    // so are units and type, 1|D|1|D.
    changed.data.emplace().user_data.emplace().updated_items = {star, star};
    AnalyticsCommonData gain;
    // When a purchase begins, FREE and AD both give Watch_Ad in value 4, while GEMS passes through
    // as it is. When it is complete the spelling counts: Ad ends the price with AD, but AD ends it
    // with PAID.
    Check({{initiate("FREE"), "Store_Purchase_Initiate", {{1, "True|True"}, {4, "Watch_Ad"}, {7, ""}, {11, "Sink"}}},
           {initiate("AD"), "Store_Purchase_Initiate", {{1, "True"}, {4, "Watch_Ad"}}},
           {initiate("GEMS"), "Store_Purchase_Initiate", {{1, "True"}, {4, "GEMS"}}},
           {complete("Ad", nullptr), "Store_Purchase_Complete", {{1, "False|TRUE"}, {2, "ID|Name|Kind"}, {3, "5|AD"}}},
           {complete("AD", nullptr), "Store_Purchase_Complete", {{3, "5|PAID"}, {9, "False"}, {10, "True"}}},
           {complete("COIN", &drawn), "Store_Purchase_Complete", {{1, "True|TRUE"}, {2, "COIN"}, {3, "100"}}},
           {complete("COIN", &changed), "Store_Purchase_Complete", {{2, "A|B|C|A|B|C"}, {3, "1|D|1|D"}}},
           {[&] { Helper::Ad_Watched("Free_Cash", false, &gain); }, "Ad_Watched", {{4, "True"}, {11, ""}}}});
}

TEST_F(MenuEventsTest, OfDailyGifts) {
    DailyLoginData logins;
    logins.data.current_weekly_login = 7;
    // Six of the seven days are claimed. Day 3 is the one missed, and without today's, day 7, five
    // claimed ones remain, which fits the 1|5 expected in value 4.
    for (int day = 1; day <= 7; ++day) {
        logins.data.weekly.emplace_back().day = day;
        logins.data.weekly.back().claimed = day != 3; // also today's
    }
    Check({{[&] { Helper::Daily_Reward(logins, {}, "weekly"); },
            "Daily_Reward",
            {{1, "Daily"}, {2, "7||True"}, {4, "1|5"}, {11, "Source"}}}});
}

TEST_F(MenuEventsTest, OfTheSeasonAndTheTutorial) {
    auto& season = BackendDataManager::instance->usersSeasonProgression.emplace().data;
    // The tier-up event tells one more than this, so 4 gives 5 in value 1.
    season.milestone_details.current_milestone = 4;
    // The reward of 20 comes on top of this score: Challenge_Reward tells 20 in value 6 and 130 +
    // 20 = 150 in value 7.
    season.milestone_details.current_score = 130;
    Challenge challenge;
    // Challenges_Progression gets 3 and 5, and tells 3 in value 5 and 5 - 3 = 2 in value 6. The
    // last two calls send nothing here, hence their empty names.
    Check({{[] { Helper::Seasonpass_Tier_Up(); }, "Seasonpass_Tier_Up", {{1, "5"}, {11, "Source"}}},
           {[&] { Helper::Challenge_Reward(challenge.challengeData, 20); },
            "Challenge_Reward",
            {{3, "Daily"}, {6, "20"}, {7, "150"}, {10, "True|Free"}}},
           {[&] { Helper::Challenges_Progression(challenge, 3, 5); },
            "Challenges_Progression",
            {{4, "4"}, {5, "3"}, {6, "2"}, {10, "False"}}},
           {[] { Helper::Ftue_Stage(2, ""); }, "FTUE_States", {{1, "2"}, {2, ""}, {3, "false"}}},
           {[] { Helper::FTUE_Savepoint_5("Click"); }, "", {}},
           {[] { Helper::User_Journey_Funel_Home_Screen(); }, "", {}}});
}

TEST_F(MenuEventsTest, OfSuperstars) {
    MySuperStar star;
    star.m_xp = 30;
    star.m_quality_level = star.m_max_quality = 5;
    TrainingLevelConfig goal;
    goal.m_xp = 100;
    AnalyticsCommonData spent;
    // Currency and price are the same for both types, yet only Instant reports them, as GEMS|5 and
    // Sink. Watch_Ad leaves those values empty.
    const auto repair = [&star](const char* type) {
        return [&star, type] {
            Helper::Superstar_Bike_Repair(type, "GEMS", "5", star, "40", "100", "Chopper", "2", "Menu", "1", "");
        };
    };
    Check({{[&] { Helper::Training_Kit_Upgrade(star, {}, &goal, 40, &spent); },
            "Training_Kit_Upgrade",
            {{1, ""}, {2, "True|true|5"}, {9, "TRUE|30"}}},
           {repair("Watch_Ad"), "Superstar_Bike_Repair", {{2, ""}, {9, ""}, {11, ""}}},
           {repair("Instant"), "Superstar_Bike_Repair", {{9, "GEMS|5"}, {11, "Sink"}}}});
}

TEST_F(RaceEventsTest, ALostOneTellsWhatItCost) {
    // Belongs to the second base class and does not override the SetUp that googletest calls, so
    // the test must call it itself.
    RaceWorld::SetUp();
    GamePlayDataManager& next = GamePlayDataManager::Instance();
    next.SetSelectedGameMode(GAME_MODE::eRANKED);
    auto match = std::make_shared<MatchMakingData>();
    // The order counts for Opp_Superstar_Class. Three others follow OWN: A is told in value 3 and
    // C in value 5, and value 6 stays empty because there is no fourth.
    for (const char* code : {"OWN", "A", "B", "C"}) {
        match->m_allPlayers.push_back({.m_superStar = std::make_shared<MySuperStar>()});
        match->m_allPlayers.back().m_superStar->m_item_code = code;
    }
    next.m_matchMakingData = match;
    VehicleUpdater& player = Hub();
    player.m_finalPosRank = 4;
    // The change of trophies is looked up by the final rank, so rank 4 gives -8 and not 30. It is
    // told as Loss|-8|500 and is found in shared.playerTrophy as well.
    m_race->m_trophyDctn = {{1, 30}, {4, -8}};
    player.m_punchHitCount = 3;
    player.m_punchHitVariation = {1, 2};
    player.m_kickHitTime = {1.5f, 20};
    player.m_abilityFillTimerData = {{"OWN|ROLL", {12, 9.5f}}};
    auto& hand = *Bike().m_playerCharacter->weaponHandler;
    // The event lists Pipe before bat, so its order is not the one in which the weapons are added
    // here.
    hand.UpdateWeaponAnalyticsData(WeaponType::bat, 2, 1);
    hand.UpdateWeaponAnalyticsData(WeaponType::Pipe, 4, 0);

    AnalyticsCommonData shared;
    // All five share one data object, and the order of the calls fixes the places that CheckEvent
    // is given below.
    Helper::Race_End(*m_race, &shared);
    Helper::Race_End_Details(*m_race, &shared);
    Helper::Race_Action_Details(*m_race, &shared);
    Helper::Race_End_Result_Details(*m_race, &shared);
    Helper::Opp_Superstar_Class(*m_race, &shared);
    CheckEvent(0, "Race_End", {{1, ""}, {2, ""}, {6, "4"}, {8, "Pipe|4|0|bat|2|1"}, {10, "Lost|0"}});
    CheckEvent(1, "Race_End_Details", {{5, "OWN|ROLL|12|9.5"}, {6, "0|3"}, {9, "0|"}, {11, ""}});
    CheckEvent(2, "Race_Action_Details", {{5, "1.5|20"}, {6, "1|2|3"}, {8, "0"}});
    CheckEvent(3, "Race_End_Result_Details", {{8, "Loss|-8|500"}});
    CheckEvent(4, "Opp_Superstar_Class", {{3, "A|0|0|0"}, {5, "C|0|0|0"}, {6, ""}});
    EXPECT_EQ(shared.playerTrophy, -8);
}

TEST_F(RaceEventsTest, OneOfTheCampaignIsNamedInFull) {
    GamePlayDataManager& next = GamePlayDataManager::Instance();
    RaceTypeData type;
    type.m_id = "RACE", type.m_race_mode = "brawl";
    next.SetCurrentRaceType(std::make_shared<const RaceTypeData>(type));
    TrackData track;
    track.track_loc_name = "TRACK";
    next.SetCurrentTrackData(track);
    next.SetSelectedGameMode(GAME_MODE::eUNRANKED);
    Check({{[] { Helper::Race_End_Reward(); }, "Race_End_Reward", {{1, "||RACE"}, {2, "eUNRANKED|brawl|TRACK"}}}});

    CampaignManager& campaign = CampaignManager::Instance();
    campaign.m_selectedCampaign = std::make_shared<CampaignData>();
    campaign.m_selectedAct = std::make_shared<ActData>();
    campaign.m_selectedChapter = std::make_shared<CampaignChapterData>();
    campaign.m_selectedRace = std::make_shared<CampaignRaceData>();
    campaign.m_selectedCampaign->m_name = "CAMPAIGN";
    campaign.m_selectedAct->m_act_name = "ACT";
    campaign.m_selectedChapter->m_chapterName = "CHAPTER";
    campaign.m_selectedRace->m_raceId = 7;
    campaign.m_selectedDifficultyType = eCampaignDifficulty::HARD;
    // From here value 2 is lengthened by campaign, act, chapter and difficulty, and value 1 ends
    // with the race id 7.
    next.SetSelectedGameMode(GAME_MODE::eCAMPAIGN);
    FPS::FPS_VALUE = 60;
    Check({{[] { Helper::Race_End_Reward(); },
            "Race_End_Reward",
            {{1, "||RACE|7"}, {2, "eCAMPAIGN|brawl|TRACK|CAMPAIGN|ACT|CHAPTER|HARD"}, {11, "Source"}}},
           {[] { Helper::Race_Start(); }, "Race_Start", {{1, "||RACE|60|7"}, {7, "|0"}}}});

    // Fills the part in front that was empty until now: ||RACE|7 becomes LEAGUE||RACE|7.
    LeagueSystemManager::Instance().m_myLeagueTier.id = "LEAGUE";
    Check({{[] { Helper::Race_End_Reward(); }, "Race_End_Reward", {{1, "LEAGUE||RACE|7"}}},
           {[] { Helper::Home_Screen(); }, "Home_Screen", {{5, "LEAGUE|"}}}});
}
