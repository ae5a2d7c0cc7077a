// All services at work together, in a window and without one.
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "tests/PictureCheck.h"
#include "tests/TestFolder.h"
#include "tests/workshop/Mascot.h"
#include "tests/workshop/TestBike.h"
#include "tests/workshop/WorkshopPanel.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class WorkshopTest : public testing::Test {
protected:
    // Warnings and errors from the whole test gather in m_log. The callback holds this, so the
    // destructor has to take it out again; that happens before the members go, and what the
    // application logs while closing is no longer collected.
    WorkshopTest() {
        SetLogOutput(
            [this](LogLevel level, const std::string& text) { m_log += level == LogLevel::Info ? "" : text + "\n"; });
    }
    ~WorkshopTest() override { SetLogOutput({}); }
    void Open(bool isHeadless) {
        // The old application must be gone before the next one is built, or both would exist at
        // once while make_unique runs.
        m_application.reset();
        Options options;
        options.isHeadless = isHeadless;
        options.seed = 7;
        options.dataFolder = FreshFolder();
        m_application = std::make_unique<Application>(options);
        World::Get().LoadScene("Workshop");
    }
    // Run(0.02) makes exactly one step, Run(20) about a thousand.
    void Run(double seconds, double frame = 0.02) {
        for (double time = 0; time < seconds; time += frame) m_application->Step(frame);
    }
    std::unique_ptr<Application> m_application;
    std::string m_log;
};

TEST_F(WorkshopTest, RunsWithoutAWindow) {
    Open(true);
    Run(20);
    EXPECT_GE(WorkshopPanel::Instance->m_lengths.size(), 3u);
    EXPECT_GT(World::Get().FindFirst<Mascot>()->m_claps, 0);
    Body& bike = *World::Get().FindFirst<TestBike>()->GetObject().Get<Body>();
    const float before = bike.GetVelocity().z;
    EXPECT_TRUE(Input::Get().Press("Boost"));
    Run(0.02);
    // The boost has to add more than 4 within that single step.
    EXPECT_GT(bike.GetVelocity().z, before + 4);
    EXPECT_EQ(m_log, "");
}

TEST_F(WorkshopTest, RepeatsItselfExactly) {
    // The pose is returned by value, because the next Open destroys the world it came from. Seed
    // and frame length are the same in both runs, so the comparison needs no tolerance.
    const auto run = [this] {
        Open(true);
        Run(58.6); // somewhere on its way, not at the start
        return World::Get().FindFirst<TestBike>()->GetObject().m_local;
    };
    const Pose first = run(), second = run();
    EXPECT_EQ(first.position, second.position);
    EXPECT_EQ(first.rotation, second.rotation);
}

TEST_F(WorkshopTest, DrawsAPicture) {
    if (!std::getenv("DISPLAY")) GTEST_SKIP() << "there is no display";
    const std::string file = GameFolder() + "build/pictures/workshop.png"; // kept, to be looked at
    MakeFolder(GameFolder() + "build/pictures");
    // A picture left by an earlier run would otherwise pass for a new one.
    DeleteFile(file);
    Open(false);
    Run(3.5, 0.1);
    m_application->SavePicture(file);
    Run(0.02);
    const PictureRef picture = DecodePicture(ReadFile(file));
    ASSERT_TRUE(picture);
    EXPECT_TRUE(ShowsSomething(*picture));
}

} // namespace
