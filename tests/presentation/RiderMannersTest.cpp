// Every superstar's gestures can be played, without a foot or a hand coming off.
#include "game/looks/RiderManners.h"
#include "game/looks/LookFile.h"
#include "game/looks/RiderMesh.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(RiderMannersTest, MovesWithoutAJerk) {
    constexpr float Step = 0.02f, MostMoved = 0.32f; // metres that a fast hand moves in one step
    for (const auto& [superstar, look] : ReadLooks<RiderLook>("riders"))
        for (const auto& [name, value] : NamesOf<RiderManner>()) {
            SCOPED_TRACE(superstar + " " + name);
            const RiderActor actor{superstar, {}, RiderManner::Idle};
            const auto manner = static_cast<RiderManner>(value);
            const float seconds = actor.GetSeconds(manner);
            EXPECT_EQ(seconds > 0, manner > RiderManner::Idle);
            RiderPose before = actor.Act(manner <= RiderManner::Idle ? manner : RiderManner::Idle, 0, 0).pose;
            for (float since = 0; since <= seconds + Step; since += Step) {
                const RiderPose now = actor.Act(manner, since, since).pose;
                for (std::size_t i = 0; i < 2; ++i) {
                    ASSERT_LT(glm::distance(now.hand[i], before.hand[i]), MostMoved) << since;
                    ASSERT_LT(glm::distance(now.foot[i], before.foot[i]), MostMoved) << since;
                }
                before = now;
            }
            const RiderPose rest = actor.Act(manner <= RiderManner::Idle ? manner : RiderManner::Idle, 0, seconds).pose;
            EXPECT_LT(glm::distance(before.hip, rest.hip), 0.05f);
        }
}

TEST(RiderMannersTest, BreathesInEachFrameAlsoAfterWeeks) {
    constexpr double Weeks = 25 * 86400, Frame = 1 / 60.0;
    const RiderActor actor{"QUORIN_V", {}, RiderManner::Idle};
    const auto hipAt = [&](int frame) { return actor.Act(RiderManner::Idle, 0, Weeks + frame * Frame).pose.hip; };
    for (int frame = 0; frame < 60; ++frame) EXPECT_NE(hipAt(frame), hipAt(frame + 1)) << frame;
}

} // namespace
