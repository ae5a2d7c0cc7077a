// A new player's first hour by clicks alone, and the events that the server receives.
#include "Reports.h"
#include "game/backend/BackendDataManager.h"
#include "game/campaign/CampaignManager.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"
#include "tests/shell/GameTest.h"

#include <cstdio>

using namespace engine;

namespace {

// Plays the game mostly by pressing named buttons and then compares the events stored by the
// server with what was done. The click helpers run the game until the wanted button or screen is
// there, and the larger steps are built from them. A listener counts what is sent, and AskServer
// waits until the table has as many rows before it asks. The steps depend on each other, and their
// order is also the order of the expected events.
class FirstHour : public GameTest {
protected:
    FirstHour() {
        // Counting must begin before GoHome. The events of the way home are stored too, and one
        // that is not counted would keep AskServer waiting in vain.
        OzyX::AnalyticsHandler::OnEventSent.Add(&m_counter, [this](const auto&) { ++m_counter.sent; });
        GoHome();
    }

    // ---- What the player does.
    void Click(const std::string& button) {
        // Press is tried again until it succeeds, so a button may be asked for before it is on the
        // screen.
        ASSERT_TRUE(RunUntil([&] { return Input::Get().Press(button); }, 20)) << button;
    }
    void Click(const std::string& button, eScreens next) {
        Click(button);
        ASSERT_TRUE(RunUntil([&] { return IsShown(next); }, 20)) << button;
    }
    // Closes all that is announced on the way, once it is told what it has brought.
    void ContinueTo(eScreens next) {
        for (int i = 0; i < 60 && !IsShown(next); ++i) {
            Http::Get().WaitForAll(60);
            Run(1);
            // Asked again because the wanted screen may have come during Run, and Continue could
            // then leave it.
            if (!IsShown(next)) Input::Get().Press("Continue");
        }
        ASSERT_TRUE(IsShown(next)) << ToName(next);
    }
    void GoToHub() {
        Click("HomeScreen/Play", eScreens::CampaignModeScreen);
        Click("Multiplayer", eScreens::PVPScreen);
    }
    void BeginRace() {
        // There may be no race yet, or still the last one, which is over; neither is taken for the
        // new one.
        ASSERT_TRUE(RunUntil([] {
            const AllVehicleManager* race = AllVehicleManager::SharedInstance();
            return race && !race->IS_GAME_OVER && race->m_gamePlayState == GAMEPLAYSTATE::eRACE;
        }));
        AllVehicleManager::SharedInstance()->m_playerVehicle->VEHICLE_UPDATER->m_editorAutoControllPlayer = true;
        Run(5);
    }
    void WinRace() {
        BeginRace();
        AllVehicleManager& race = *AllVehicleManager::SharedInstance();
        // Ends the race for the player at once instead of riding to the finish, so it needs the
        // running race that BeginRace has waited for.
        race.m_allVehicleHelper->CompletedRaceVehicle(*race.m_playerVehicle);
    }
    void Upgrade();
    void Shop();
    void TakeDailyGift();
    void OpenCase();
    void RideInCampaign();

    // ---- What the server knows.
    std::vector<std::string> AskServer(const std::string& question) {
        const std::string file = DataFolder() + "analytics.db";
        // Compares with the count of the moment, since the game may go on sending during the wait.
        // Before the first report Ask returns an empty list, which equals no number, so the wait
        // goes on.
        const auto hasAll = [&] {
            return Ask(file, "SELECT COUNT(*) FROM events") == std::vector{std::to_string(m_counter.sent)};
        };
        // Runs the game a little before each look at the table. If the numbers do not meet the
        // test fails, but the question is still answered, which helps to see what is missing.
        EXPECT_TRUE(RunUntil([&] { return Run(0.1), hasAll(); }));
        return Ask(file, question);
    }

    struct Counter : Living {
        int sent = 0;
    } m_counter;
};

void FirstHour::Upgrade() {
    GameManager::instance->currentSelectedCharId = "KORINNA_STAR_1";
    ASSERT_TRUE(Visit(eScreens::SuperstarScreen));
    Click("Training/Train", eScreens::SuperstarTrainingScreen);
    for (int card = 1; card <= 6; ++card) Click("Card" + std::to_string(card));
    Click("Foot/Train", eScreens::SuperstarTrainingLevelUpScreen);
    ASSERT_TRUE(Visit(eScreens::SuperstarScreen));
    Click("Enhance", eScreens::SuperstarPhysiqueLevelUpScreen);
}

void FirstHour::Shop() {
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    Click("Tabs/Coins");
    Click("COINS_POUCH/Buy");
    // HideAll must wait for the popup that follows the purchase. Called earlier it would close
    // nothing, and the popup would open during the next step.
    ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); }));
    PopupManager::Instance->HideAll();
}

void FirstHour::TakeDailyGift() {
    SceneController::Instance->ShowScreen(eScreens::HomeScreen); // opens the daily rewards by itself
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::DailyLoginRewardScreen); }));
    Click("Day1");
    Click("Buttons/Take");
    ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); }));
    PopupManager::Instance->HideAll();
}

void FirstHour::OpenCase() {
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    Run(2);
    PopupManager::Instance->HideAll(); // closes offers
    Click("FREE_CASE");
    Click("RewardedVideo/Take", eScreens::LootCaseOpenScreen); // after the video
}

void FirstHour::RideInCampaign() {
    ASSERT_TRUE(Visit(eScreens::CampaignModeScreen));
    Click("Campaign", eScreens::CampaignSelectScreen);
    Click("CAMPAIGN_DUST_ROAD", eScreens::CampaignActSelectScreen);
    const auto& campaign = CampaignManager::Instance().m_selectedCampaign;
    ASSERT_TRUE(RunUntil([&] { return !campaign->m_acts.front().m_isLocked; })); // progress is in
    Click("DUST_ROAD_ACT_1", eScreens::CampaignRaceViewScreen);
    Click("CutScenePopup/Skip");
    Run(2);
    Click("Race1/Body/Disc");
    Click("DoubleChar/Skip");
    Click("Buttons/Ride", eScreens::CampaignVsScreen);
    Click("Player", eScreens::CampaignSelectSuperstarScreen);
    Click("Row/Card", eScreens::CampaignVsScreen);
    Click("CampaignVsScreen/Race");
    WinRace();
    ContinueTo(eScreens::CampaignResultRewardsScreen);
}

} // namespace

TEST_F(FirstHour, IsKnownToTheServerOnceAndInOrder) {
    // The start of the sums at the end, so both are read before a click gains or spends anything.
    const int firstCoins = BackendDataManager::GetCurrency("COIN"), firstGems = BackendDataManager::GetCurrency("GEMS");
    ASSERT_TRUE(RunUntil([] { // told when the store has opened
        return !Ask(DataFolder() + "analytics.db", "SELECT id FROM events WHERE event_name = 'Game_First_Open'")
                    .empty();
    }));
    GoToHub();
    Click("Quick");
    for (int race = 1; race <= 3; ++race) {
        WinRace();
        // The next race may begin before the reward was shown.
        ContinueTo(race == 1 ? eScreens::RaceResultScreen : eScreens::RaceResultScoreBoardScreen);
        if (race < 3) Click("Again");
    }
    ContinueTo(eScreens::OneTimeDealScreen);
    Click("Miss");
    ASSERT_TRUE(RunUntil([&] { return IsShown(eScreens::LeagueRewardsScreen); })); // a milestone is reached
    // A fatal failure in a helper leaves only that helper. The macro ends the test as well, since
    // each step starts where the one before has ended.
    ASSERT_NO_FATAL_FAILURE(Upgrade());
    ASSERT_NO_FATAL_FAILURE(Shop());
    ASSERT_NO_FATAL_FAILURE(TakeDailyGift());
    ASSERT_NO_FATAL_FAILURE(OpenCase());
    ASSERT_NO_FATAL_FAILURE(RideInCampaign());

    const std::vector<std::string> beforeRace{"Race_Match_Making", "Race_Start"},
        afterRace{"Race_End", "Race_End_Details", "Race_Action_Details", "Race_End_Result_Details",
                  "Opp_Superstar_Class"},
        reward{"Race_End_Reward", "Earn_Inventory_Item"};
    // Follows the order of the steps above, so whoever moves a step must move its events too. The
    // query starts after the first event with PVPScreen and leaves out the names of screens and
    // buttons, so these are not listed.
    std::vector<std::string> expected;
    const auto expect = [&](const std::vector<std::string>& events) {
        expected.insert(expected.end(), events.begin(), events.end());
    };
    for (int race = 1; race <= 3; ++race) {
        expect(beforeRace);
        expect(afterRace);
        // The level rises with the third race and is told between its end and its reward.
        if (race == 3) expect({"Player_Levelup_Reward"});
        expect(reward);
    }
    expect({"Training_Kit_Upgrade", "Training_Kit_Upgrade_Details", "Spent_Inventory_Item", "Quality_Upgarde",
            "Spent_Inventory_Item"});
    expect({"Store_Purchase_Initiate", "Earn_Inventory_Item", "Store_Purchase_Complete"});
    expect({"Earn_Inventory_Item", "Daily_Reward"});
    expect({"Ad_Click", "Racecase_Unlock_Reward", "Earn_Inventory_Item", "Ad_Watched"});
    // A campaign race has no Race_Match_Making, so beforeRace does not fit here.
    expect({"Act_Select_Details", "Campaign_Narration", "Race_Start"});
    expect(afterRace);
    expect(reward);
    // Screens and buttons are reported as well.
    EXPECT_EQ(AskServer("SELECT event_name FROM events WHERE event_name NOT IN ('Screen_Vistit', 'Button_Clicked', "
                        "'Popup_Action', 'Home_Screen', 'Ingame_Loading_Screen', 'Ad_Screen_Details', "
                        "'Upgrade_Screen_Details', 'Campaign_FTUE') AND id > (SELECT id FROM events WHERE param1 = "
                        "'PVPScreen' LIMIT 1) ORDER BY id"),
              expected);

    // The reported gains and costs must add up to what the player has.
    int coins = firstCoins, gems = firstGems, coinsTold = 0, gemsTold = 0;
    for (const std::string& row : AskServer("SELECT param11, param14 FROM events WHERE event_name IN "
                                            "('Earn_Inventory_Item', 'Player_Levelup_Reward', 'Daily_Reward', "
                                            "'Spent_Inventory_Item', 'Store_Purchase_Initiate') ORDER BY id")) {
        // In the example the coins change by 150 to 650 and the gems by 0 to 50. The changes are
        // summed up, while coinsTold and gemsTold are overwritten by each row and end as those of
        // the last event.
        int change = 0, xp = 0, nowXp = 0, gemChange = 0; // "Source|0_180|150_650|0_50"
        const std::string amounts = row.substr(row.find('|') + 1);
        // A row with fewer numbers would pass for one without a change, so it fails the test
        // instead.
        ASSERT_EQ(
            std::sscanf(amounts.c_str(), "%d_%d|%d_%d|%d_%d", &xp, &nowXp, &change, &coinsTold, &gemChange, &gemsTold),
            6)
            << row;
        // The amounts are counted without a sign of their own: a Sink row with 150_650 lowers the
        // sum by 150, and other rows raise it.
        const int sign = row.starts_with("Sink") ? -1 : 1;
        coins += sign * change;
        gems += sign * gemChange;
    }
    const std::pair held(BackendDataManager::GetCurrency("COIN"), BackendDataManager::GetCurrency("GEMS"));
    // The sum and the balance told last are checked apart, as a missing event may spoil the first
    // and leave the second right.
    EXPECT_EQ(std::pair(coins, gems), held);
    EXPECT_EQ(std::pair(coinsTold, gemsTold), held);
}

TEST_F(FirstHour, ARaceThatIsGivenUpIsKnownForIt) {
    GoToHub();
    Click("Quick");
    BeginRace();
    // Pauses, resumes and pauses again. That makes the 2 at the end of the row and leaves the
    // pause screen open for Quit.
    for (int pauses = 0; pauses < 2; ++pauses) {
        if (pauses) Click("Resume", eScreens::GamePlayScreen);
        Click("Pause", eScreens::PauseScreen);
    }
    Click("Choices/Quit");
    Click("QuitConfirm", eScreens::RaceResultScreen);
    ContinueTo(eScreens::RaceResultDetailedViewScreen);
    const auto end = AskServer("SELECT param10, param11 FROM events WHERE event_name = 'Race_End'");
    ASSERT_EQ(end.size(), 1u);
    EXPECT_TRUE(end[0].starts_with("User_Quit|")) << end[0];
    EXPECT_TRUE(end[0].ends_with("|True|2")) << end[0];
    EXPECT_EQ(AskServer("SELECT param11 FROM events WHERE event_name = 'Race_End_Details'")[0], "Sink");
}
