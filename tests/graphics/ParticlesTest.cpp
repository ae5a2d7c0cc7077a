/*
 * Steps a world in frames of 0.05 s and checks how long an effect reports that it is playing, both
 * when looping and when it runs for a set time.
 */
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Pools reuse effects once they have ended, so they must end without a window, too.
TEST(ParticlesTest, PlayUntilTheLastOneHasDied) {
    World world;
    Object& object = world.NewObject("effect");
    auto& effect = object.Add<Particles>();
    const auto wait = [&](double seconds) {
        for (double time = 0; time < seconds; time += 0.05) {
            world.Frame(0.05);
            world.EndFrame();
        }
    };
    EXPECT_TRUE(effect.IsPlaying()) << "it plays when it is activated";
    wait(60);
    EXPECT_TRUE(effect.IsPlaying());
    effect.Stop();
    EXPECT_TRUE(effect.IsPlaying()) << "living ones die out";
    // No particle lives longer than lifeHigh, so after that time and a little slack the last one
    // is gone.
    wait(effect.m_look.lifeHigh + 0.1);
    EXPECT_FALSE(effect.IsPlaying());

    effect.m_look.isLooping = false;
    effect.m_look.seconds = 1;
    effect.Play();
    wait(0.9);
    EXPECT_TRUE(effect.IsPlaying());
    // 1.8 s have passed by now: the one-second run is over and its last particles have died.
    wait(0.9);
    EXPECT_FALSE(effect.IsPlaying());
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_TRUE(effect.IsPlaying());
}

} // namespace
