// Riders who race side by side: blows, falls and the way back.
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/combat/body/BikeSway.h"
#include "game/combat/body/FightStyle.h"
#include "game/combat/body/RiderRagdoll.h"
#include "game/combat/body/RiderRig.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/VehicleCombatManager.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using Vask_Combat::Character;
using enum Vask_Combat::Character::CharacterState;

namespace {

struct RiderFightTest : testing::Test {
    RaceWorld race{2, 99};
    Character &player, &opponent;

    RiderFightTest() : player(StartRace()), opponent(*race.Bike(1).m_playerCharacter) {}
    Character& StartRace() {
        AggressivenessProperties rules; // the opponent wants to fight, and only that
        rules.aggressiveness.assign(1, {.m_lockStage = LOCK_STAGES::eLOCKED, .m_lockStagePercentage = 100});
        rules.playerProgressAggressiveness.assign(1, {.m_playerProgressPercentage = 100});
        rules.nocombatTimerAggressiveness.assign(1, {.m_noCombatTimePercentage = 100});
        race.Start();
        race.m_race->m_sceneData->m_aggressionData = std::make_shared<AggressivenessProperties>(rules);
        race.m_race->m_vehicleCombatManager = std::make_unique<VehicleCombatManager>(*race.m_race);
        race.Hub(0).m_editorAutoControllPlayer = true;
        race.RideTo(RaceWorld::BehindRamp);
        return *race.Bike(0).m_playerCharacter;
    }
    // Side by side, until the condition holds; false if it still doesn't after that many seconds of the race.
    template <class Condition>
    bool FightUntil(Condition condition, double seconds = 12) {
        const auto isSo = [&] {
            KeepAlongside();
            return condition();
        };
        return race.StepUntil(isSo, seconds);
    }
    void Meet() {
        ASSERT_TRUE(FightUntil([this] { return player.mEnemyInRange && opponent.mEnemyInRange; }));
    }
    void KeepAlongside() {
        const Pose player = race.Bike(0).GetPose();
        race.Hub(1).m_vehicleRigidbody->Place(player.ToWorld({1.3f, 0, 0}), player.rotation);
        race.Hub(1).m_vehicleRigidbody->SetVelocity(race.Hub(0).m_vehicleRigidbody->GetVelocity());
        race.Hub(1).m_currentCheckPoint = race.Hub(0).m_currentCheckPoint;
    }
};

struct FightPicturesTest : RiderFightTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(ASecond, FightPicturesTest, testing::Values(12, 50, 144));

TEST_P(FightPicturesTest, WhoIsNearIsPunchedAgainAndAgainAndStrikesBack) {
    for (int i = 0; i < GetParam() * 8; ++i, race.Step(1, 1.0 / GetParam())) KeepAlongside();
    for (const std::size_t i : {0, 1}) {
        EXPECT_GE(race.Hub(i).m_punchHitCount, 2);
        EXPECT_LE(race.Hub(i).m_punchHitCount, 6);
        EXPECT_EQ(race.Hub(i).m_punchHitCount, race.Hub(1 - i).m_punchTakenCount);
    }
    race.m_race->m_allVehicleHelper->EliminateVehicle(race.Bike(1));
    race.Step(100);
    EXPECT_EQ(player.GetCharState(), Driving);
    const FightMove* move = player.GetRig().GetMove();
    EXPECT_TRUE(!move || move->name == FindFightStyle(player.GetRig().m_superstar).defeat); // the race is over, too
}

TEST_F(RiderFightTest, ATimelyPressStrikesEarlierAndHammeringDoesNot) {
    const auto secondsBetween = [this](auto press) { // punches
        constexpr std::size_t Punches = 20;          // no two pauses are the same
        player.StopAutoPunch();
        Meet();
        std::vector<double> punches; // when they started
        player.PunchStarted.Add(&player, [&] { punches.push_back(race.m_world.m_time); });
        player.StartAutoPunch();
        const auto areThrown = [&] {
            opponent.StopAutoPunch();
            race.Hub(1).m_vehicleHealth->IncreaseHealth(100); // stays in the fight
            press();
            return punches.size() == Punches;
        };
        EXPECT_TRUE(FightUntil(areThrown, 120));
        player.PunchStarted.Clear();
        return (punches.back() - punches.front()) / (Punches - 1);
    };
    const double alone = secondsBetween([] {}), hammering = secondsBetween([this] { player.PlayPunch(); });
    const double timely = secondsBetween([this] {
        if (const FightMove* move = player.GetRig().GetMove(); move && move->name == "ready") player.PlayPunch();
    });
    EXPECT_GT(alone, 1.5f);
    EXPECT_GT(hammering, timely + 0.1f);
    EXPECT_LT(timely, alone);
}

TEST_F(RiderFightTest, WhoSeesTheFistsGoUpAndPressesHitsFirst) {
    const int before = race.Hub(0).m_punchHitCount, taken = race.Hub(0).m_punchTakenCount;
    const auto hasHit = [&] {
        if (player.IsFistUp()) player.PlayPunch();
        return race.Hub(0).m_punchHitCount == before + 1;
    };
    EXPECT_TRUE(FightUntil(hasHit, 2));
    EXPECT_EQ(race.Hub(0).m_punchTakenCount, taken);
}

TEST_F(RiderFightTest, APressTooEarlyIsForgottenOnceTheOpponentHasGone) {
    opponent.StopAutoPunch();
    const auto isTooEarly = [this] {
        return player.GetCharState() == Punch && !player.IsFistUp() && !player.IsFistOut();
    };
    ASSERT_TRUE(FightUntil([this] { return player.IsFistOut(); }));
    ASSERT_TRUE(FightUntil([&] { return isTooEarly() && player.GetRig().IsResting(); }));
    player.PlayPunch();
    const Pose pose = race.Bike(0).GetPose();
    race.Hub(1).m_vehicleRigidbody->Place(pose.ToWorld({1.3f, 0, -30}), pose.rotation);
    race.Step(30); // longer than between two presses of somebody who hammers
    ASSERT_EQ(player.GetCharState(), Driving);
    ASSERT_TRUE(FightUntil([this] { return player.IsFistUp(); }));
    player.PlayPunch();
    race.Step(1);
    EXPECT_TRUE(player.IsFistOut());
}

TEST_F(RiderFightTest, AKickNeedsItsTimeAndLeavesNobodyKicking) {
    race.Bike(0).m_kickCoolDownTime = 3;
    Meet();
    int kicking = 0, started = 0;
    for (int i = 0; i < 140; ++i) {
        const bool wasKicking = player.GetCharState() == Kick;
        player.PlayKick();
        kicking += player.GetCharState() == Kick;
        started += player.GetCharState() == Kick && !wasKicking;
        race.Step(1);
    }
    EXPECT_EQ(started, 1);
    EXPECT_LT(kicking, 60) << "frames";
    EXPECT_EQ(race.Hub(0).m_kickHitCount, 1);
    EXPECT_EQ(race.Hub(1).m_kickTakenTime.size(), 1u);
    ASSERT_TRUE(FightUntil([this] { return player.PlayKick(), player.GetCharState() == Kick; }, 4));
    race.Step(100);
    EXPECT_TRUE(player.mKickInCoolDown) << "the next one needs its time, too";
}

TEST_F(RiderFightTest, WhoIsKnockedOutFliesAwayFromTheBlow) {
    Meet();
    race.Hub(1).m_vehicleHealth->m_health = 1;
    race.Hub(1).m_vehicleHealth->m_armor = 0;
    race.Bike(0).m_punchDamage = race.Bike(0).m_kickDamage = 50;
    ASSERT_TRUE(FightUntil([this] { return opponent.GetCharState() == Ragdoll; }, 8));
    const Vec3 right = race.Bike(0).GetPose().Right(), velocity = race.Hub(0).m_vehicleRigidbody->GetVelocity();
    race.Step(1);
    const Body& hips = *opponent.GetObject().Get<RiderRagdoll>()->GetHips()->Get<Body>();
    EXPECT_GT(glm::dot(hips.GetVelocity() - velocity, right), 1);
}

TEST_F(RiderFightTest, WhoIsKnockedOutFallsWithTheBikeAndComesBack) {
    for (Character* rider : {&opponent, &player}) {
        VehicleUpdater& hub = *rider->GetVehicle().VEHICLE_UPDATER;
        hub.m_vehicleHealth->m_health = 0;
        rider->EnableRagdoll();
        EXPECT_EQ(rider->GetCharState(), Ragdoll);
        EXPECT_EQ(rider->GetVehicle().m_vehicleCurrentState, VEHICLE_STATE::eFALL);
        const auto fromBike = [rider] {
            return glm::distance(rider->spine2->GetWorldPose().position, rider->GetVehicle().GetPosition());
        };
        EXPECT_TRUE(race.StepUntil([&] { return fromBike() > 1.5f; }, 1));
        hub.m_vehicleHealth->m_health = 50;
        EXPECT_TRUE(
            race.StepUntil([&] { return rider->GetVehicle().m_vehicleCurrentState == VEHICLE_STATE::eRACE; }, 4));
        EXPECT_TRUE(race.StepUntil([&] { return rider->GetRig().IsResting(); }, 1));
        EXPECT_EQ(rider->GetCharState(), Driving);
        EXPECT_LT(fromBike(), 1.6f);
    }
}

TEST_F(RiderFightTest, WhoFallsOnARampFliesNoHigherThanALampPost) {
    const Pose bike = race.Bike(0).GetPose();
    race.Hub(0).m_vehicleRigidbody->SetVelocity(bike.rotation * Vec3(0, 16, 30));
    player.EnableRagdollForCrash();
    float highest = 0;
    for (int i = 0; i < 60; ++i, race.Step(1))
        highest = std::max(highest, player.spine2->GetWorldPose().position.y - bike.position.y);
    EXPECT_GT(highest, 3);
    EXPECT_LT(highest, 6);
}

TEST_F(RiderFightTest, APausedRaceHoldsARiderInTheAir) {
    race.Hub(1).m_vehicleHealth->m_health = 0;
    opponent.EnableRagdoll();
    race.Step(10);
    race.m_race->OnGamePause();
    race.Step(3);
    const Vec3 place = opponent.spine2->GetWorldPose().position;
    race.Step(50);
    EXPECT_LT(glm::distance(opponent.spine2->GetWorldPose().position, place), 0.01f);
    race.m_race->OnGameResume();
    race.Step(10);
    EXPECT_GT(glm::distance(opponent.spine2->GetWorldPose().position, place), 1);
}

TEST_F(RiderFightTest, APausedRaceHoldsABikeThatSwervesInToStrike) {
    const Pose bike = race.Bike(0).GetPose();
    race.Hub(1).m_vehicleRigidbody->Place(bike.ToWorld({4, 0, 0}), bike.rotation);
    race.Hub(0).SetTargetVehicle(race.Bike(1));
    player.mKickInCoolDown = false;
    player.PlayKick();
    ASSERT_TRUE(race.StepUntil([this] { return player.GetRig().GetSwerve() != 0; }));
    race.m_race->OnGamePause();
    race.Step(3);
    const Vec3 place = race.Bike(0).GetPosition();
    race.Step(50);
    EXPECT_LT(glm::distance(race.Bike(0).GetPosition(), place), 0.01f);
}

TEST_F(RiderFightTest, APausedRaceHoldsABikeThatSwaysFromABlow) {
    const Object& bike = player.GetObject().GetInParents<BikeSway>()->GetObject();
    ASSERT_TRUE(FightUntil([&] { return bike.m_local.rotation != Quat(1, 0, 0, 0); }));
    race.m_race->OnGamePause();
    race.Step(3);
    const Quat tilt = bike.m_local.rotation;
    race.Step(5);
    EXPECT_EQ(bike.m_local.rotation, tilt);
    race.m_race->OnGameResume();
    race.Step(5);
    EXPECT_NE(bike.m_local.rotation, tilt);
}

TEST_F(RiderFightTest, ARiderWhoIsTakenAwayInTheMiddleLeavesNothingBehind) {
    Meet();
    race.Hub(1).m_vehicleHealth->m_health = 0;
    opponent.EnableRagdoll();
    race.Step(10);
    const Ref<Object> rider = &opponent.GetObject();
    race.m_world.Destroy(race.m_world.FindFirst<AllVehicleManager>()->m_bikeParentObject);
    race.Step(1);
    EXPECT_FALSE(rider);
    EXPECT_FALSE(race.m_world.FindFirst<Character>());
    EXPECT_FALSE(race.m_world.FindFirst<Body>()) << race.m_world.FindFirst<Body>()->GetObject().m_name;
}

TEST(RiderFights, TheSameSeedGivesTheSameFight) {
    const auto ride = [] {
        Random::Seed(7);
        RaceWorld race{4};
        race.Start();
        race.Hub(0).m_editorAutoControllPlayer = true;
        race.Step(50 * 40);
        std::vector<float> result;
        EXPECT_GT(race.Hub(0).m_punchHitCount + race.Hub(0).m_punchTakenCount, 0);
        for (std::size_t i = 0; i < 4; ++i)
            for (const float value : {race.Bike(i).GetPosition().x, race.Hub(i).m_vehicleHealth->m_health,
                                      static_cast<float>(race.Hub(i).m_punchHitCount)})
                result.push_back(value);
        return result;
    };
    EXPECT_EQ(ride(), ride());
}

} // namespace
