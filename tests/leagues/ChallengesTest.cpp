// Challenges advance by what the player does, and bring what they promise.
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/leagues/challenges/InGameChallenges.h"
#include "game/leagues/challenges/RaceRules.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleEventManager.h"
#include "service/Clock.h"
#include "tests/shell/GameTest.h"

#include "engine/platform/GameServices.h"
#include "engine/text/Text.h"

using namespace engine;

namespace {

// Checks how challenges gain progress and whether that progress survives in the service. Start
// brings the game to the home screen with its challenges loaded; a test then acts through menus, a
// race or race data filled in by hand, and looks at the Challenge objects. Those change in the
// game first and are reported to the service afterwards, so tests that care about the stored state
// call Reload and compare again. The machine's clock is replaced by a fixed moment, which some
// tests move on to reach another day or season.
class Challenges : public GameTest {
protected:
    Challenges() {
        service::ReadMachineClock = [] { return DateTime(2026, 2, 6, 8); }; // at midnight those of the day change
    }
    ChallengesManager& challenges() { return *ChallengesManager::Instance; }
    void Start() {
        GoHome();
        ASSERT_TRUE(RunUntil([this] { return !challenges().activeChallenges.empty(); }));
        // Store visits don't count at level 2, as a later test shows, so the others need a higher
        // level.
        BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 3;
    }
    // A missing kind marks the test as failed but still gives an empty challenge instead of null,
    // so that callers may use the result unchecked.
    std::shared_ptr<Challenge> Find(const std::string& kind) {
        for (const auto& each : challenges().activeChallenges)
            if (each->challengeData.event_key == kind) return each;
        ADD_FAILURE() << kind;
        return std::make_shared<Challenge>();
    }
    // Replaces the game's progress by that of the service.
    void Reload() {
        engine::Http::Get().WaitForAll(60); // the next request must not overtake an earlier report
        // A mark that no answer contains: once the first challenge is back at 0 or more, the
        // service's progress has arrived.
        for (const auto& each : challenges().activeChallenges) each->progress = -1;
        OzyXManager::instance->FetchUsersSeasonProgression(BackendDataManager::instance->seasonStaticData->data.id);
        ASSERT_TRUE(RunUntil([this] { return challenges().activeChallenges.front()->progress >= 0; }));
    }
    void GoToTheGrid() {
        Input::Get().Press("HomeScreen/Play");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
        // The first entry spells out its type, and the entries in plain braces take it from there.
        for (const auto& [button, next] : {std::pair{"Multiplayer", eScreens::PVPScreen},
                                           {"PVPScreen/Play", eScreens::PVPRankedModesScreen},
                                           {"RANKED_RACING_BRAWL/Card", eScreens::SuperstarSelectScreen}}) {
            Input::Get().Press(button);
            ASSERT_TRUE(RunUntil([&, screen = next] { return IsShown(screen); })) << button;
        }
        Press("Row/Card");
        Input::Get().Press("Go/Race");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPRankedTrackSelectScreen); }));
        Input::Get().Press("Choice/Play");
        const auto isOnTheGrid = [] {
            // There may be no race yet while the screens change, so the pointer is checked before
            // its flag.
            const AllVehicleManager* race = AllVehicleManager::SharedInstance();
            return race && race->m_isAllVehicleManagerInitialized;
        };
        ASSERT_TRUE(RunUntil(isOnTheGrid));
        Run(0.3);
    }
};

} // namespace

TEST_F(Challenges, AreCountedByWhatTheRaceWas) {
    Object& object = m_world.NewObject("Race");
    // Kept inactive, so that the race holds just what the test puts into it.
    object.SetActive(false);
    InGameChallenges& race = object.Add<InGameChallenges>();
    race.m_InGameChallengeDictionary = {{GAME_CHALLENGES::eDistanceTravelled, "2.5"},
                                        {GAME_CHALLENGES::eMode, "vaultrun"},
                                        {GAME_CHALLENGES::eRank, "4"},
                                        {GAME_CHALLENGES::eRaceCompletion, "1"},
                                        {GAME_CHALLENGES::eObstacleHit, "3"},
                                        {GAME_CHALLENGES::eAbilities, "5"},
                                        {GAME_CHALLENGES::eOpponentDamage, "120"},
                                        {GAME_CHALLENGES::eOpponetKnockOut, "2"},
                                        {GAME_CHALLENGES::eMoney, "900"},
                                        {GAME_CHALLENGES::eCurrentSuperstar, "eGIANT"}};
    race.pickupTypeNumDic = {{PICKUP_TYPE::eNitro, 2}, {PICKUP_TYPE::eHealth, 1}, {PICKUP_TYPE::eMoney, 4}};
    race.characterClassChallengeData[CHARACTER_CLASS::eSTRIKER].myKO_number = 1;
    race.characterStarNumber = 2;

    // Two marks below zero, which no amount in the table uses. None means the race has no bearing
    // on the challenge, which differs from a gain of 0; Complete means it is fulfilled at once,
    // whatever the amount.
    const float None = -1, Complete = -2;
    // The race above ended in place 4 of the mode vaultrun: too low for a top 3, enough for a top
    // 4. Modes are compared letter by letter, so VaultRun doesn't match. A goal for a single race
    // gives nothing until the race reaches it whole: 120 damage is None for a target of 121 and
    // 120 for a target of 120. The items are 2 + 1 + 4 = 7.
    const struct {
        const char *kind, *x, *y, *z;
        float gain;
    } cases[] = {{"COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_ANY_MODE", "1", "3", "", None},
                 {"COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_Z_MODE", "1", "4", "vaultrun", 1},
                 {"COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_Z_MODE", "1", "4", "VaultRun", None},
                 {"RIDE_X_KM_IN_ANY_MODE", "8", "", "", 2.5f},
                 {"EXECUTE_ANY_ABILITY_X_TIMES_IN_SINGLE_RACE", "5", "", "", 5},
                 {"USE_TURBO_X_TIMES", "8", "", "", 0}, // without a value in the race
                 {"WIN_X_RACES_IN_A_ROW", "3", "", "", 0},
                 {"DEAL_X_AMOUNT_OF_DAMAGE_IN_SINGLE_RACE_IN_ANY_MODE", "121", "", "", None},
                 {"DEAL_X_AMOUNT_OF_DAMAGE_IN_SINGLE_RACE_IN_Y_MODE", "120", "vaultrun", "", 120},
                 {"ESTROY_X_NUMBER_OF_OBSTACLES_IN_SINGLE_RACE", "3", "", "", 3},
                 {"DESTROY_X_NUMBER_OF_OBSTACLES_IN_SINGLE_RACE", "3", "", "", None},
                 {"PICK_UP_X_ITEMS", "9", "", "", 7},
                 {"PICK_UP_X_ITEMS_OF_Y_TYPE_IN_Z_MODE", "9", "Nitro", "vaultrun", 2},
                 {"KO_Y_SUPERSTAR_X_TIME_IN_ANY_MODE", "5", "Striker", "", 2}, // counts all knock-outs of the race
                 {"KO_Y_SUPERSTAR_X_TIME_IN_ANY_MODE", "5", "giant", "", None},
                 {"WIN_X_AMOUNT_OF_MONEY_IN_VAULT_RUN", "5000", "", "", 900},
                 {"WIN_ANY_RACE_WITH_Y_SUPERSTAR", "1", "giant", "", None}, // not won
                 {"WIN_ANY_RACE_WITH_X_STAR_SUPERSTAR", "2", "", "", Complete},
                 {"VISIT_STORE_X_TIMES_IN_A_DAY", "1", "", "", None},
                 {"", "1", "", "", None},
                 {"2", "1", "", "", None}};
    for (const auto& each : cases) {
        FetchSeasonStaticDataChallenge task;
        task.event_key = each.kind, task.x_value = each.x, task.y_value = each.y, task.z_value = each.z;
        // An empty result must be sorted out first, and completes goes before amount, so each case
        // comes down to one number to compare.
        const auto gain = CountRace(race, task);
        EXPECT_EQ(!gain ? None : gain->completes ? Complete : gain->amount, each.gain) << each.kind << " " << each.z;
    }
    race.m_InGameChallengeDictionary[GAME_CHALLENGES::eRank] = "1";
    FetchSeasonStaticDataChallenge task;
    // Unlike modes, superstars match whatever their case: Giant fits eGIANT.
    task.event_key = "WIN_Y_MODE_WITH_Z_SUPERSTAR", task.y_value = "vaultrun", task.z_value = "Giant";
    EXPECT_TRUE(CountRace(race, task)->completes);
    // Place 3 still counts as a win for the row, while place 4 gave 0 in the table.
    race.m_InGameChallengeDictionary[GAME_CHALLENGES::eRank] = "3";
    task.event_key = "WIN_X_RACES_IN_A_ROW";
    EXPECT_EQ(CountRace(race, task)->amount, 1);
}

TEST_F(Challenges, AreKeptByTheServiceAndPayOnce) {
    Start();
    for (const auto& each : challenges().activeChallenges)
        EXPECT_NE(GetChallengeId(each->challengeData.event_key), CHALLENGE_ID::NONE);
    const auto visits = Find("VISIT_STORE_X_TIMES_IN_A_DAY");
    BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 2;
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    EXPECT_EQ(visits->progress, 0) << "not open yet";
    BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 3;
    while (!visits->isCompleted) {
        const float before = visits->progress;
        // The store has to be left before it can be entered again, as it is the entering that
        // counts. The assertion on the progress also keeps this loop from running on for ever if a
        // visit goes uncounted.
        ASSERT_TRUE(Visit(eScreens::HomeScreen));
        ASSERT_TRUE(Visit(eScreens::StoreScreen));
        ASSERT_EQ(visits->progress, before + 1);
    }
    Run(0.5);
    // From here on the values come from the service, not from what the game has counted itself.
    Reload();
    EXPECT_EQ(visits->progress, visits->GetTarget());
    EXPECT_TRUE(visits->isCompleted);

    const int coins = BackendDataManager::GetCurrency("COIN");
    PopupManager::Instance->ShowToClose(ePopupName::ChallengesProgressPopup);
    Run(0.5);
    Input::Get().Press("ChallengeItem/Collect");
    // The second press comes before any answer to the first. It must neither pay again, so the
    // coins rise by 100 and not by 200, nor bring up another popup over this one.
    Input::Get().Press("ChallengeItem/Collect"); // pays once, and complains of nothing
    ASSERT_TRUE(RunUntil([&] { return visits->isClaimed; }));
    Run(0.5);
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::ChallengesProgressPopup);
    EXPECT_EQ(BackendDataManager::GetCurrency("COIN"), coins + 100);
    Reload();
    EXPECT_TRUE(visits->isClaimed);
}

// The difference belongs to the latest race alone. Place 2 is within the top 3 and gives 1; place
// 4 then has to give 0, not the 1 left over from the race before.
TEST_F(Challenges, ARaceShowsWhatItBroughtItself) {
    Start();
    Object& object = m_world.NewObject("Race");
    object.SetActive(false);
    InGameChallenges& race = object.Add<InGameChallenges>();
    race.m_InGameChallengeDictionary[GAME_CHALLENGES::eRaceCompletion] = "1";
    Challenge& podium = *challenges().activeChallenges.front();
    podium.challengeData.event_key = "COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_ANY_MODE";
    podium.challengeData.x_value = "5", podium.challengeData.y_value = "3";
    for (const auto& [place, gain] : {std::pair{"2", 1}, {"4", 0}}) {
        race.m_InGameChallengeDictionary[GAME_CHALLENGES::eRank] = place;
        challenges().UpdateChallengeData(race);
        EXPECT_EQ(podium.progressDifference, gain) << place;
    }
}

TEST_F(Challenges, WhatEndsAfterTheSeasonCountsForTheNextOneAlone) {
    Start();
    const auto visits = Find("VISIT_STORE_X_TIMES_IN_A_DAY"), races = Find("WIN_X_RACES_IN_A_ROW");
    // Leftovers of the old season, one challenge completed and one partly done, neither of which
    // may reach into the next.
    visits->progress = visits->GetTarget(), visits->isCompleted = true;
    races->progress = 2;
    Object& object = m_world.NewObject("Race");
    object.SetActive(false);
    InGameChallenges& race = object.Add<InGameChallenges>();
    race.m_InGameChallengeDictionary[GAME_CHALLENGES::eRank] = "1";
    race.m_InGameChallengeDictionary[GAME_CHALLENGES::eRaceCompletion] = "1";
    SeasonManager& season = SeasonManager::Instance();
    const TimeSpan length = TimeSpan::FromDays(28);
    service::ReadMachineClock = [] { return DateTime::UtcNow() + TimeSpan::FromDays(28); };
    season.dt_endTime = season.dt_endTime - length; // as when the player's clock has come there
    // The 2 from before must be gone: the first race gives 1, not 3, and the second gives 2.
    for (const float progress : {1, 2}) {
        challenges().UpdateChallengeData(race);
        EXPECT_EQ(races->progress, progress);
    }
    EXPECT_FALSE(visits->isCompleted);
    Reload();
    // The service has to agree, so the races were reported for the new season too.
    EXPECT_EQ(Find("WIN_X_RACES_IN_A_ROW")->progress, 2);
}

TEST_F(Challenges, OfTheNextDayCountFromItsFirstDeed) {
    Start();
    Run(2);
    // Holding the old challenge keeps its address in use, so a different pointer at the front
    // really means a new object.
    const auto today = challenges().activeChallenges.front();
    // Ten seconds past the next midnight. The server's time is set along with the machine's clock.
    service::ReadMachineClock = [] { return DateTime(2026, 2, 7, 0, 0, 10); };
    OzyX::GameData::Instance().SetServerTime(service::ReadMachineClock()); // as when midnight passes at home
    EXPECT_TRUE(RunUntil([&] { return challenges().activeChallenges.front() != today; }));
}

TEST_F(Challenges, HearWhatHappensInTheMenus) {
    Start();
    Challenge& task = *challenges().activeChallenges.front();
    // With a target of 5 the two deeds below can't complete the challenge.
    task.challengeData.x_value = "5";
    // Turns the same challenge into another kind each time and compares before and after, since
    // the progress of the previous kind is still on it.
    const auto count = [&task](const char* kind, const auto& happen) {
        task.challengeData.event_key = kind;
        const float before = task.progress;
        happen();
        EXPECT_EQ(task.progress - before, 1) << kind;
    };
    count("VISIT_STORE_X_TIMES_IN_A_DAY", [this] { EXPECT_TRUE(Visit(eScreens::StoreScreen)); });
    // Loading the main menu is what counts as a login, so raising the event is enough.
    count("LOGIN_X_TIMES_IN_A_DAY", [this] { m_world.m_onSceneLoaded.Raise("MainMenu"); });
}

TEST_F(Challenges, AnAnswerOlderThanTheLastReportTakesNothingBack) {
    Start();
    const auto visits = Find("VISIT_STORE_X_TIMES_IN_A_DAY");
    // A target of 3 leaves room for both visits, so that completion plays no part.
    visits->challengeData.x_value = "3";
    const auto before = BackendDataManager::instance->usersSeasonProgression;
    ChallengesManager::CountInMenu(CHALLENGE_ID::VISIT_STORE_X_TIMES_IN_A_DAY);
    // Plays an answer that was on its way before the visit was counted: the earlier progression is
    // put back and announced as freshly fetched. The game must keep its own higher count of 1 and
    // go on from there.
    BackendDataManager::instance->usersSeasonProgression = before;
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Raise("");
    EXPECT_EQ(visits->progress, 1);
    ChallengesManager::CountInMenu(CHALLENGE_ID::VISIT_STORE_X_TIMES_IN_A_DAY);
    EXPECT_EQ(visits->progress, 2);
}

TEST_F(Challenges, AReportThatGotLostArrivesWithTheNextAnswer) {
    Start();
    const auto visits = Find("VISIT_STORE_X_TIMES_IN_A_DAY");
    StopService();
    // The whole target in one go, so the challenge is completed in the game although the service
    // can't be reached.
    ChallengesManager::CountInMenu(CHALLENGE_ID::VISIT_STORE_X_TIMES_IN_A_DAY, visits->GetTarget());
    EXPECT_TRUE(visits->isCompleted);
    Run(10); // with all its retries
    StartService();
    // The service being up again isn't enough: the game has to notice it before new requests make
    // sense.
    ASSERT_TRUE(RunUntil([] { return OzyX::NetworkVerifier::IsInternetAvailable(); }));
    Reload(); // the report is sent after this reply
    // The first round only sets off the lost report. The second waits for it to be through and
    // then asks again, so its answer must contain the full count.
    Reload();
    EXPECT_EQ(visits->progress, visits->GetTarget()) << "known to the service";
}

TEST_F(Challenges, ARaceAdvancesThemAll) {
    Start();
    const auto boosts = Find("USE_TURBO_X_TIMES");
    GoToTheGrid();
    // While a race runs, an end marked as quit is already kept in the preferences. The proper end
    // has to replace or remove it, so the text is looked for on the grid and again after the race.
    const auto wouldHaveQuit = [] { // were the game closed now
        return Preferences::Get().GetText("UnsentRaceEnds").find(R"("has_quit":true)") != std::string::npos;
    };
    EXPECT_TRUE(wouldHaveQuit());
    Vehicle& player = *AllVehicleManager::SharedInstance()->m_playerVehicle;
    player.VEHICLE_EVENT_MANAGER->OnBoostStart();
    player.VEHICLE_EVENT_MANAGER->OnBoostStart();
    GameEventManager::Instance().PlayerGameOver.Raise();
    EXPECT_FALSE(wouldHaveQuit());
    EXPECT_EQ(boosts->progress, 2);
    // The target comes from the service, so the test works out whether two boosts are enough.
    EXPECT_EQ(boosts->isCompleted, boosts->GetTarget() <= 2);
    const int place = AllVehicleManager::SharedInstance()->m_allVehicleHelper->GetFinalPlace(player);
    for (const auto& goal : GameServices::Get().GetAchievements()) {
        // The number behind "top" is the last place that still earns it: at place 2, a top3 would
        // be done and a top1 not. Other achievements get 0, which no place can reach, so they have
        // to stay undone.
        const int last = goal.id.starts_with("top") ? ParseInt(goal.id.substr(3)) : 0;
        EXPECT_EQ(goal.done, place <= last ? 1 : 0) << goal.id;
    }
    Run(0.5);
    // Asks the service as well, where both boosts must have arrived.
    Reload();
    EXPECT_EQ(boosts->progress, 2);
}

TEST_F(Challenges, ARaceGivenUpIsNotFinished) {
    Start();
    const auto finish = Find("COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_ANY_MODE"), boosts = Find("USE_TURBO_X_TIMES");
    GoToTheGrid();
    AllVehicleManager& race = *AllVehicleManager::SharedInstance();
    // One boost before giving up, to tell what is counted on the way from what needs a finished
    // race.
    race.m_playerVehicle->VEHICLE_EVENT_MANAGER->OnBoostStart();
    // The loop ends because each elimination takes a vehicle off this list.
    while (race.m_allVehicleHelper->m_vehicleInTheRaceList.size() > 2) // would be third place if the race counted
        race.m_allVehicleHelper->EliminateVehicle(*race.m_allVehicleHelper->m_vehicleInTheRaceList.back());
    race.m_allVehicleHelper->OnGamePauseQuitPressed();
    // The race is left through the pause menu, so the place at that moment earns neither progress
    // for finishing nor an achievement.
    EXPECT_EQ(finish->progress, 0);
    EXPECT_EQ(boosts->progress, 1) << "what was done is done";
    for (const auto& goal : GameServices::Get().GetAchievements()) EXPECT_EQ(goal.done, 0) << goal.id;
}
