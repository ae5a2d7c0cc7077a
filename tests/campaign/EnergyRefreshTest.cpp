#include "game/campaign/energy/EnergyRefresh.h"
#include "engine/network/Http.h"
#include "game/backend/BackendDataManager.h"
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
    energy.end_time = DateTime::UtcNow() - TimeSpan::FromSeconds(60);
    EXPECT_TRUE(RunUntil([&] { return energy.energy == energy.max_energy; })) << "the server knows better";
}
