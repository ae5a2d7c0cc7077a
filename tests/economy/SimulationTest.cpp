// The economy's simulator: its goals hold with the current content, and the real service follows the same rules.
#include "engine/storage/Files.h"
#include "service/Clock.h"
#include "service/Service.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sys/stat.h>

namespace {

// It uses all cores, but lets tests that run beside it go first.
int Simulate(const std::string& options) {
    return std::system(("nice " + engine::GameFolder() + "tools/economy/simulate " + options).c_str());
}

std::string s_clock; // a file whose time stamp is the service's clock

engine::DateTime ReadFileTime() {
    struct stat file = {};
    stat(s_clock.c_str(), &file);
    return engine::DateTime::FromUnixSeconds(static_cast<double>(file.st_mtime));
}

TEST(Simulation, FindsNoGoalOfTheEconomyMissed) { EXPECT_EQ(Simulate("--runs 3"), 0); }

TEST(Simulation, AgreesWithTheService) {
    std::string folder = "/dev/shm/grindlap-XXXXXX"; // in memory: each of thousands of events would wait for the disk
    ASSERT_TRUE(mkdtemp(folder.data()));
    s_clock = folder + "/clock";
    engine::WriteFile(s_clock, "");
    service::ReadMachineClock = &ReadFileTime;
    {
        const service::Service running({.appId = "grindlap", .database = folder + "/players.db"});
        const std::string address = running.GetAddress().substr(std::string("http://").size());
        EXPECT_EQ(Simulate("--service " + address + " --clock " + s_clock), 0);
    }
    std::filesystem::remove_all(folder);
}

} // namespace
