// Who steers a bike, when its parts are stepped, and its events.
#include "RaceWorld.h"
#include "engine/graphics/Renderers.h"
#include "game/progression/MySuperStar.h"
#include "game/vehicles/ai/VehicleAI_InputManager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class VehicleStateTest : public testing::Test {
protected:
    RaceWorld m_race{2};
    // The comma expression starts the race and steps it five times before the hub is taken.
    // Members are initialised in the order they are declared, so m_race must stay above both
    // references.
    VehicleUpdater& m_hub = (m_race.Start(), m_race.Step(5), m_race.Hub());
    VehicleInputManager& m_input = *m_race.m_race->m_playerInputManager;
};

TEST_F(VehicleStateTest, WhoSteersThePlayersBike) {
    // With no flag set, the player's own -1 steers. An ability overrides it even beside a rival.
    // Touching the controls under assistance alone ends the assistance, yet that same step still
    // steers by the driver's 0.3, and the player's -1 counts from a later step.
    const struct {
        const char* name;
        bool melee, ability, assist;
        float own, expected; // steering; the driver's own is 0.3
        bool staysAssisted;
    } cases[] = {{"alone", false, false, false, -1, -1, false},
                 {"assisted", false, false, true, 0, 0.3f, true},
                 {"ends the assistance", false, false, true, -1, 0.3f, false},
                 {"beside a rival", true, false, false, 0, 0.3f, false},
                 {"beside a rival, steering", true, false, true, -1, -1, false},
                 {"during an ability", true, true, false, -1, 0.3f, false}};
    for (const auto& [name, melee, ability, assist, own, expected, staysAssisted] : cases) {
        // The step itself can clear the assistance flag, so each case writes the flags and both
        // input values afresh.
        m_hub.m_isInMeleeAttackRange = melee;
        m_hub.m_abilityAutoControllPlayer = ability;
        m_hub.m_driveAssistAutoControllPlayer = assist;
        m_hub.m_driveAssistAutoControlDuration = assist ? 1 : 0;
        m_input.m_finalHorizonatlValue = own;
        m_input.m_finalVerticleValue = 0.7f;
        m_race.Bike().m_vehicleAI_InputManager->m_finalHorizonatlValue = 0.3f;
        m_hub.FixedUpdateVehicleFunction();
        EXPECT_FLOAT_EQ(m_hub.m_horizontalValue, expected) << name;
        EXPECT_FLOAT_EQ(m_hub.m_verticalValue, 0.7f) << name << ": the throttle is always the player's";
        EXPECT_EQ(m_hub.m_driveAssistAutoControllPlayer, staysAssisted) << name;
    }
}

TEST_F(VehicleStateTest, OnlyThePlayersBikeTakesThePlayersRequests) {
    m_input.BoostPressed();
    // The rival's hub runs first and must leave the press untouched. It is the player's own hub
    // that consumes it on its next step.
    m_race.Hub(1).FixedUpdateVehicleFunction();
    EXPECT_TRUE(m_input.m_boostPressed);
    m_hub.FixedUpdateVehicleFunction();
    EXPECT_FALSE(m_input.m_boostPressed);
    m_input.ResetPressed();
    // Even a rival that goes into the reset state must not use up the player's request to reset.
    m_race.Hub(1).SwitchCurrentVehicleState(VEHICLE_STATE::eRESET);
    EXPECT_TRUE(m_input.m_resetPressed);
    m_hub.FixedUpdateVehicleFunction();
    EXPECT_FALSE(m_input.m_resetPressed);
    EXPECT_EQ(m_race.Bike().m_vehicleCurrentState, VEHICLE_STATE::eRESET);
}

TEST_F(VehicleStateTest, SlowSpellsAddUpUntilTheBikeIsStuck) {
    m_race.m_race->SetEnabled(false);
    // With the step time fixed by hand, each pass through creep counts as 0.02 s.
    m_race.m_race->m_stepTime = 0.02f;
    const auto creep = [this](int steps, float speed) {
        for (int i = 0; i < steps; ++i) {
            // The speed is set again before each step so that it holds for the whole spell.
            m_hub.m_vehicleRigidbody->SetVelocity({0, 0, speed});
            m_hub.FixedUpdateVehicleFunction();
        }
        return m_hub.m_respawnCount > 0;
    };
    EXPECT_FALSE(creep(75, 0));
    EXPECT_FALSE(creep(50, 10));
    // The slow spells last 75 * 0.02 = 1.5 s and 30 * 0.02 = 0.6 s. Neither is expected to be
    // enough alone, and the quick second between them must not wipe out the first, so the respawn
    // comes from the sum.
    EXPECT_TRUE(creep(30, 0));
}

TEST_F(VehicleStateTest, RangeEventsComeInOrder) {
    std::string heard;
    VehicleEventManager& events = *m_race.Bike().VEHICLE_EVENT_MANAGER;
    const auto hear = [&](Event<>& event, const char* name) {
        event.Add(&m_race.Bike(), [&heard, name] { heard += name; });
    };
    hear(events.CombatMeleeRangeEnter, "+melee ");
    hear(events.CombatMeleeRangeExit, "-melee ");
    hear(events.CombatMediumRangeEnter, "+medium ");
    hear(events.CombatMediumRangeExit, "-medium ");
    // Starts from the player's own pose and moves it sideways, so the distance between the bikes
    // is exactly the given number and they face the same way.
    const auto putOther = [this](float right) {
        Pose pose = m_race.Bike().GetPose();
        pose.position += pose.Right() * right;
        m_race.Bike(1).GetObject().SetWorldPose(pose);
    };
    putOther(1);
    m_hub.SetTargetVehicle(m_race.Bike(1));
    // One call has to raise both enter events, the wider range first. The call at 20 raises both
    // exits in the reverse order, so the melee range stays nested inside the medium one.
    m_hub.UpdateCombatEvents();
    putOther(20);
    m_hub.UpdateCombatEvents();
    EXPECT_EQ(heard, "+medium +melee -melee -medium ");
    EXPECT_TRUE(m_hub.m_driveAssistAutoControllPlayer);
}

TEST(VehicleWearTest, AWornBikeRacesWorseAndLeavesItsClassAlone) {
    // Each pair is the health and the expected speed limit, where 0 stands for no damage at all.
    // 49 lies in both ranges below and must take the first, 50 takes the second, and 100 is above
    // both.
    for (const auto& [health, speed] : {std::pair(25, 172.0f), {49, 172.0f}, {50, 186.0f}, {100, 0.0f}}) {
        RaceWorld race;
        // The changes go into a copy, which replaces the racer before the race starts. The copy
        // would still share what its pointers refer to, so it gets a MySuperStar of its own before
        // the health is set.
        AI worn = *race.m_racers[0];
        worn.m_mySuperStar = std::make_shared<MySuperStar>();
        worn.m_mySuperStar->m_upgradeHealth = health;
        worn.m_vehicleDataParamerts.m_vehicleDamageBehaviour = {
            {.m_healthMinPerc = 25,
             .m_healthMaxPerc = 49,
             .m_maxSpeed = 172,
             .m_newPhysicsSteerLerpResetTime = 0.3f,
             .m_enableDmageSmokeEffect = true},
            {.m_healthMinPerc = 49, .m_healthMaxPerc = 74, .m_maxSpeed = 186, .m_newPhysicsSteerLerpResetTime = 0.3f}};
        // The damage rows carry a value of their own for this field. It is kept here to show that
        // applying a row does not write into the racer's data.
        const float steering = worn.m_vehicleDataParamerts.m_newPhysicsSteerLerpResetTime;
        race.m_racers[0] = std::make_shared<AI>(worn);
        race.Start();
        EXPECT_EQ(race.Hub().m_isVehicleDamageActive, speed > 0) << health;
        EXPECT_EQ(race.Hub().m_vehicleDamageRepairParams.m_maxSpeed, speed) << health;
        EXPECT_EQ(race.Bike().m_damageSmokeParicle->GetObject().IsActive(), health < 50) << health;
        EXPECT_EQ(race.m_racers[0]->m_vehicleDataParamerts.m_newPhysicsSteerLerpResetTime, steering);
        race.Step(2);
        // An unworn bike keeps its own top speed as the limit, not the 0 of the table.
        EXPECT_EQ(race.Hub().m_allowdMaxSpeed, speed > 0 ? speed : race.Bike().m_maxSpeed) << health;
    }
}

TEST_F(VehicleStateTest, AShortBrakeLastsItsLeastTime) {
    std::string heard;
    VehicleEventManager& events = *m_race.Bike().VEHICLE_EVENT_MANAGER;
    events.BrakeStart.Add(&m_race.Bike(), [&heard] { heard += "start "; });
    events.BrakeStop.Add(&m_race.Bike(), [&heard] { heard += "stop "; });
    // The brake should last about half a second whatever the frame length: 26 frames of 0.02 s are
    // 0.52 s, and 6 of 0.1 s are 0.6 s. One frame either way is allowed.
    for (const auto& [seconds, expected] : {std::pair(0.02, 26), std::pair(0.1, 6)}) { // also at 10 frames a second
        m_race.Step(1, seconds);
        m_input.BreakButtonPressed();
        m_input.BreakButtonReleased();
        int frames = 0;
        // The first update always runs, because the value need not be 0 before the press has been
        // handled. After that the loop counts until the throttle returns.
        for (; frames == 0 || m_input.m_finalVerticleValue == 0; ++frames) m_input.UpdateInputManager();
        EXPECT_NEAR(frames, expected, 1);
        // Emptying the text here lets the second frame length start from nothing.
        EXPECT_EQ(std::exchange(heard, ""), "start stop ");
    }
}

TEST_F(VehicleStateTest, ATapOfATurnButtonFades) {
    m_input.RightPressed();
    m_input.UpdateInputManager();
    EXPECT_EQ(m_input.m_finalHorizonatlValue, 1);
    m_input.RightReleased();
    m_input.UpdateInputManager();
    EXPECT_NEAR(m_input.m_finalHorizonatlValue, 0.99f, 1e-5f);
    // The fade speeds up: at a steady 0.01 a frame, six more updates would still leave 0.93, but 0
    // is expected.
    for (int i = 0; i < 6; ++i) m_input.UpdateInputManager();
    EXPECT_EQ(m_input.m_finalHorizonatlValue, 0);
    m_input.LeftPressed();
    // A factor of 0 takes away all steering to the left, so the press on the next update has no
    // effect.
    m_hub.m_leftHorizontalSideWallMul = 0;
    m_input.UpdateInputManager();
    EXPECT_EQ(m_input.m_finalHorizonatlValue, 0) << "scrapes along the left wall";
}

TEST(EasiestRaceTest, OnlyOpponentsFightWithHalfTheirStrength) {
    RaceWorld race{2};
    AI racer = *race.m_racers.front();
    racer.m_punchDamage = 5;
    racer.m_playerHealthRegenVal = 1;
    racer.m_criticalChance = 25;
    // Both places hold the same racer, so a difference between the bikes can come only from how
    // each is set up, not from its data.
    race.m_racers.assign(2, std::make_shared<AI>(racer));
    race.m_race->m_sceneData->raceMode = RACE_MODE::eFTUE_2;
    race.SetUp();
    for (const bool isOpponent : {false, true}) {
        const Vehicle& bike = race.Bike(isOpponent);
        // The whole numbers drop their fraction when halved, 5 to 2 and 1 to 0, while the chance
        // keeps it, 25 to 12.5.
        EXPECT_EQ(bike.m_punchDamage, isOpponent ? 2 : 5);
        EXPECT_EQ(bike.m_playerHealthRegenVal, isOpponent ? 0 : 1);
        EXPECT_EQ(bike.m_criticalChance, isOpponent ? 12.5f : 25);
    }
}

TEST_F(VehicleStateTest, NobodyTopplesOverInTheSaddleAfterTheRace) {
    m_race.RideTo(RaceWorld::BehindRamp + 200); // into the next bend
    // The button is never released, so the bike is leaning when it is eliminated, and the last
    // check shows that a held button no longer steers it.
    m_race.m_race->m_playerInputManager->RightPressed();
    m_race.Step(15);
    m_race.m_race->m_allVehicleHelper->EliminateVehicle(m_race.Bike()); // the other wins
    m_race.Step(600);
    // An upward part of 0.95 allows a tilt of about 18 degrees.
    for (const std::size_t i : {0, 1}) EXPECT_GT(m_race.Bike(i).GetPose().Up().y, 0.95f) << i;
    EXPECT_LT(std::abs(m_race.Bike().mMovement.leanAngle), 1) << "nobody steers it any more";
}

} // namespace
