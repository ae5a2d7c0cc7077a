// Which events of a launch are sent once, and which each time.
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/reports/VersionTraker.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "tests/TestFolder.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Plays several launches in one process and compares the names of the events that each sends.
// Launch builds a new world with a listener, calls VersionTraker and then OS_Update, and returns
// the names in order. The preferences start in a fresh folder and last between launches, so a test
// changes one stored value or the device, launches, and launches again to see that the change is
// told once.
class LaunchEventsTest : public testing::Test {
protected:
    LaunchEventsTest() {
        Preferences::Get().Open(FreshFolder() + "preferences.json");
        SetLogOutput([](LogLevel, const std::string&) {}); // there is no server
    }
    ~LaunchEventsTest() override {
        SetLogOutput({});
        SetDevice(m_device);
        Preferences::Get().Open("");
    }

    static std::string Launch() {
        World world;
        Component& listener = world.NewObject("Listener").Add<Component>();
        std::string told;
        OzyX::AnalyticsHandler::OnEventSent.Add(&listener, [&told](const auto& event) { told += event[0] + " "; });
        VersionTraker::pInstance();
        AnalyticsHandlerHelper::OS_Update();
        return told;
    }
    const Device m_device = GetDevice();
};

TEST_F(LaunchEventsTest, ChangesAreToldOnce) {
    const std::string nothingNew = "Game_Launch ";
    EXPECT_EQ(Launch(), "Game_Launch Campaign_FTUE ");
    EXPECT_EQ(Launch(), nothingNew);

    Preferences::Get().Delete("AppDataClear"); // the player's data are gone, the server knows the account
    EXPECT_EQ(Launch(), "Game_Launch App_Clear_Data ");
    EXPECT_EQ(Launch(), nothingNew);

    Device updated = m_device;
    // Added to the real name, so that it differs on whatever system the test runs.
    updated.system += " 2";
    SetDevice(updated);
    EXPECT_EQ(Launch(), "Game_Launch OS_Update ");
    EXPECT_EQ(Launch(), nothingNew);

    // A changed version is told before Game_Launch, the other changes after it.
    Preferences::Get().SetText("CurrGameVer", "0.9.3");
    EXPECT_EQ(Launch(), "App_Update Game_Launch ");
    EXPECT_EQ(Launch(), nothingNew);
}

} // namespace
