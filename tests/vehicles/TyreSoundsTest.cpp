// Tyres squeal in hard bends and skid when they slip.
#include "game/vehicles/TyreSounds.h"
#include "engine/physics/Wheel.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Tests a wheel's sounds without its physics.
class TyreSoundsTest : public testing::Test, protected RaceWorld {
protected:
    TyreSoundsTest() {
        Audio::Get().Open(true);
        RaceWorld::SetUp();
        Bike().mData.mCurrentMaxSpeed = 200;
        Bike().mData.mMaxSteerAngle = 30;
        Bike().mData.mHandbrake = false; // the grid has it on
        m_wheel = Bike().m_driveWheel[0];
        m_tyre = m_wheel->GetObject().Get<TyreSounds>();
        WaitForSilence();
    }
    void WaitForSilence() {
        for (int i = 0; i < 100; ++i) {
            Step(Bike().mData.pSteeringAngle, 100);
            Audio::Get().Update(0.02f);
        }
    }
    // How many sounds are heard after a step with these values.
    int Step(float steerAngle, float speed, float slip = 0) {
        Bike().mData.pSteeringAngle = steerAngle;
        Bike().mData.mSpeed = speed;
        m_wheel->m_isGrounded = true;
        m_wheel->m_sidewaysSlip = slip;
        m_tyre->OnPhysicsStep();
        m_tyre->OnFrame();
        return m_tyre->CountPlaying();
    }
    Ref<Wheel> m_wheel;
    Ref<TyreSounds> m_tyre;
};

TEST_F(TyreSoundsTest, HardBendsAtSpeedSquealOnce) {
    EXPECT_EQ(Step(7, 120), 0);
    EXPECT_EQ(Step(7, 150), 1);
    WaitForSilence();
    EXPECT_EQ(Step(7, 150), 0);
    EXPECT_EQ(Step(-7, 150), 1); // the other side
    WaitForSilence();
    Bike().m_isAI = true;
    Step(0, 150);
    EXPECT_EQ(Step(7, 150), 0); // only the player's
}

TEST_F(TyreSoundsTest, SlippingSkidsUntilItGrips) {
    EXPECT_EQ(Step(0, 100, 0.15f), 0);
    EXPECT_EQ(Step(0, 0.5f, 3), 0);
    EXPECT_EQ(Step(0, 100, 1.5f), 1);
    WaitForSilence();
    EXPECT_EQ(Step(0, 100), 0);
}

} // namespace
