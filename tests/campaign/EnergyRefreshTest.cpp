/*
 * Checks the campaign energy of a running game. One test puts the due time into the past and waits
 * for a full refill; the other listens to analytics while two objects ask about energy, and
 * expects a single report. Both go home and let open requests finish before they write to the
 * shared player profile.
 */
#include "game/campaign/energy/EnergyRefresh.h"
#include "engine/network/Http.h"
#include "game/backend/BackendDataManager.h"
#include "game/progression/SuperstarRest.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "tests/shell/GameTest.h"

using namespace engine;

// While the machine sleeps, game time stops but the clock goes on.
TEST_F(GameTest, EnergyThatFellDueWhileTheMachineSleptComesAtOnce) {
    GoHome();
    Http::Get().WaitForAll(60); // a reply under way would bring the server's energy
    Run(0.1);
    CampaignEnergy& energy = BackendDataManager::instance->playerProfileData.data.energy;
    energy.energy = 1;
    energy.end_time = DateTime::UtcNow() + TimeSpan::FromSeconds(360);
    m_world.NewObject("Energy").Add<EnergyRefresh>();
    Run(1);
    EXPECT_EQ(energy.energy, 1);
    // The clock is now a minute past the due time though hardly any game time has run, just as
    // after a sleep.
    energy.end_time = DateTime::UtcNow() - TimeSpan::FromSeconds(60);
    EXPECT_TRUE(RunUntil([&] { return energy.energy == energy.max_energy; })) << "the server knows better";
}

TEST_F(GameTest, EnergyThatCameBackOnAScreenWithoutItsCounterIsReported) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::CampaignSelectScreen) && Visit(eScreens::HomeScreen));
    Http::Get().WaitForAll(60);
    Run(0.1);
    struct : Living {
        std::vector<std::string> refills;
    } told;
    OzyX::AnalyticsHandler::OnEventSent.Add(&told, [&told](const auto& event) {
        if (event[0] == "Campaign_Energy") told.refills.push_back(event[2]);
    });
    BackendDataManager::instance->playerProfileData.data.energy.energy = 27;
    for (int i = 0; i < 2; ++i) m_world.NewObject("Rest").Add<SuperstarRest>(); // each asks once
    EXPECT_TRUE(RunUntil([&] { return !told.refills.empty(); }));
    Http::Get().WaitForAll(60);
    Run(0.1);
    // Two objects asked, yet one report may come, carrying the 27 set above.
    EXPECT_EQ(told.refills, std::vector<std::string>{"27"});
}
