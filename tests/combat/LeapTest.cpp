// Whoever leaps to another bike gets back to his own, whatever happens to either of them.
#include "game/combat/RPGStats.h"
#include "game/combat/body/FightMoves.h"
#include "tests/combat/Duel.h"

using namespace engine;
using namespace Vask_Combat;
using enum Vask_Combat::Character::CharacterState;

namespace {

// Nearer to the other bike than to his own.
bool IsAcross(Duel& duel, std::size_t rider = 0) {
    const Vec3 place = duel.Rider(rider).GetObject().GetWorldPose().position;
    return glm::distance(place, duel.race.Bike(1 - rider).GetPosition()) <
           glm::distance(place, duel.race.Bike(rider).GetPosition());
}

TEST(LeapTest, APauseHoldsALeapingRiderInTheAir) {
    Duel duel("KORINNA", "TAMIRE");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    const Object& rider = duel.Rider(0).GetObject();
    ASSERT_TRUE(duel.RideUntil([&] { return IsAcross(duel); }, 2, 8));
    duel.race.m_race->OnGamePause();
    duel.race.Step(3);
    const Vec3 place = rider.m_local.position;
    duel.race.Step(50);
    EXPECT_EQ(rider.m_local.position, place);
}

TEST(LeapTest, ThePlayerSteersAgainAsSoonAsHeSitsInHisSaddle) {
    Duel duel("TAMIRE", "KORINNA");
    const VehicleUpdater& hub = duel.race.Hub(0);
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    ASSERT_TRUE(duel.RideUntil([&] { return IsAcross(duel); }, 2, 8));
    ASSERT_TRUE(duel.RideUntil([&] { return !IsAcross(duel) && duel.IsInSaddle(0); }, 2, 8));
    EXPECT_TRUE(duel.RideUntil([&] { return !hub.m_abilityAutoControllPlayer; }, 2, 8, 0.3));
    EXPECT_TRUE(hub.m_driveAssistAutoControllPlayer) << "nobody holds the bars until he does";
}

TEST(LeapTest, ALeapMissesWhoeverBoostsAway) {
    Duel duel("KORINNA", "TAMIRE");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(0).mbikeDetached; }, 2, 8));
    ASSERT_TRUE(duel.race.StepUntil([&] {
        duel.race.Hub(1).m_currentSpeed += 20;
        return duel.Rider(0).GetCharState() != LongRangeAttack;
    }));
    duel.RideUntilPeace(2, 8);
    EXPECT_TRUE(duel.m_hasFallen[0]);
    EXPECT_FALSE(duel.m_hasFallen[1]);
    duel.ExpectPeace("missed leap");
}

TEST(LeapTest, WhoIsKickedAfterHisLeapLeapsHomeAgain) {
    Duel duel("TAMIRE", "KORINNA");
    const auto seat = [&duel] { // where his back is, as seen from his own bike
        duel.Rider(0).GetRig().PlaceBones();
        return duel.race.Bike(0).GetPose().ToLocal(duel.Rider(0).spine2->GetWorldPose().position);
    };
    duel.Meet();
    ASSERT_TRUE(duel.Start(1));
    ASSERT_TRUE(duel.RideUntil([&] { return IsAcross(duel); }));
    RPGStats kick;
    kick.dealerPlayer = &duel.Rider(1);
    duel.Rider(0).TakeKick(duel.Rider(1), kick);
    Vec3 before = seat();
    float jump = 0;
    ASSERT_TRUE(duel.RideUntil([&] {
        jump = glm::distance(seat(), before); // the last one
        before = seat();
        return !duel.Rider(0).currentAbility;
    }));
    EXPECT_LT(jump, 0.2f);
    duel.ExpectPeace("kicked in the air");
}

TEST(LeapTest, WhoIsPutBackOnTheRoadTakesNobodyAlong) {
    struct Case {
        const char* attacker;
        int ability;
        std::size_t putBack, other; // the other one sits on his bike, or is on the way there
        float gap, ahead;
    };
    for (const Case& c :
         {Case{"TAMIRE", 1, 1, 0, 1.15f, 0}, Case{"MORTVALE", 1, 0, 1, 1.15f, 0}, Case{"TAMIRE", 2, 1, 0, 2, 8}}) {
        Duel duel(c.attacker, "KORINNA");
        SCOPED_TRACE(duel.Rider(0).abilities[static_cast<std::size_t>(c.ability)]->abilityID);
        duel.Meet();
        ASSERT_TRUE(duel.Start(c.ability));
        const RiderRig& other = duel.Rider(c.other).GetRig();
        ASSERT_TRUE(duel.RideUntil([&] { return IsAcross(duel, c.other); }, c.gap, c.ahead));
        const Vehicle& bike = duel.race.Bike(c.putBack);
        duel.race.Hub(c.putBack).SwitchCurrentVehicleState(VEHICLE_STATE::eRESET);
        ASSERT_TRUE(duel.race.StepUntil([&] { return bike.m_vehicleCurrentState != VEHICLE_STATE::eRESET; }));
        duel.race.Step(1);
        other.PlaceBones();
        EXPECT_LT(
            glm::distance(duel.Rider(c.other).spine2->GetWorldPose().position, duel.race.Bike(c.other).GetPosition()),
            1.8f);
        duel.RideUntilPeace();
        duel.ExpectPeace("put back");
    }
}

// A leap and its counter land almost at once. Either may come first.
TEST(LeapTest, ACounterThatMeetsALeapInTheAirThrowsItOff) {
    Duel duel("TAMIRE", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    duel.Rider(1).InvokeReversal();
    ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(1).GetCharState() == Attack; }, 2, 8));
    duel.Ride(1, 2, 8);
    const RiderRig& counter = duel.Rider(1).GetRig();
    ASSERT_TRUE(counter.GetMove());
    ASSERT_EQ(duel.Rider(0).GetCharState(), LongRangeAttack);
    counter.m_onHit.Raise(*counter.GetMove(), duel.Rider(0).GetRig().FindMark("Head"));
    EXPECT_EQ(duel.Rider(0).GetCharState(), Ragdoll);
    duel.RideUntilPeace(2, 8);
    EXPECT_FALSE(duel.m_hasFallen[1]);
    duel.ExpectPeace("countered");
}

TEST(LeapTest, NothingThatHisTargetDoesCarriesALeapingRiderAway) {
    struct Case {
        std::string leaper, target;
    };
    for (const Case& one : {Case{"TAMIRE", "leaps back"}, {"TAMIRE", "rears"}, {"KORINNA", "is thrown off"}}) {
        SCOPED_TRACE(one.target);
        const bool isLeapingBack = one.target == "leaps back", isRearing = one.target == "rears";
        Duel duel(one.leaper, "KORINNA");
        Character& target = duel.Rider(1);
        const auto way = [&duel] {
            return duel.Rider(0).GetObject().GetWorldPose().position - duel.race.Bike(0).GetPosition();
        };
        duel.Meet();
        ASSERT_TRUE(duel.Start(2));
        ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(0).mbikeDetached; }, 2, 8));
        if (isLeapingBack) {
            duel.race.Hub(1).SetTargetVehicle(duel.race.Bike(0));
            target.FillAbilityHypeByPercentage(2, 100);
            ASSERT_TRUE(target.StartAbility(2));
        }
        Vec3 before = way();
        float most = 0; // metres in a step, beside his own bike's
        ASSERT_TRUE(duel.race.StepUntil([&] {
            most = std::max(most, glm::distance(way(), before));
            before = way();
            duel.Keep(2, 8);
            const Pose bike = duel.race.Bike(1).GetPose();
            if (isRearing && duel.Rider(0).GetRig().IsOn(target.GetRig()))
                duel.race.Hub(1).m_vehicleRigidbody->Place(bike.position, bike.rotation * AngleAxis(-40, {1, 0, 0}));
            return !duel.Rider(0).currentAbility;
        }));
        EXPECT_GT(most, 0.5f) << "has not leapt";
        EXPECT_LT(most, 1);
        duel.RideUntilPeace(2, 8);
        duel.ExpectPeace("leapt");
    }
}

TEST(LeapTest, WhoLeapsAtSomebodyIsNotLiftedByHisFall) {
    Duel duel("TAMIRE", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    ASSERT_TRUE(duel.RideUntil([&] { return IsAcross(duel); }, 2, 8));
    const auto height = [&duel] { return duel.Rider(0).GetObject().GetWorldPose().position.y; };
    const float before = height();
    duel.Rider(1).EnableRagdollForCrash(); // as when somebody else was quicker
    duel.Ride(1, 2, 8);
    EXPECT_NEAR(height(), before, 0.5f);
    duel.RideUntilPeace(2, 8);
    duel.ExpectPeace("leapt");
}

TEST(LeapTest, NobodyLeapsSoFarThatHeHasToFlyHome) {
    for (const std::string target : {"stands still", "is far ahead", "is out as he leaps", "is out in mid-leap"}) {
        SCOPED_TRACE(target);
        Duel duel("TAMIRE", "KORINNA", true);
        const RiderRig& rig = duel.Rider(0).GetRig();
        duel.Meet();
        ASSERT_TRUE(duel.Start(2));
        duel.Ride(15, 2, 8); // he winds up
        const auto eliminate = [&] { duel.race.m_race->m_allVehicleHelper->EliminateVehicle(duel.race.Bike(1)); };
        if (target == "is out as he leaps") eliminate();
        if (target == "is out in mid-leap") {
            ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(0).mbikeDetached; }, 2, 8));
            eliminate();
        }
        float farthest = 0;
        const auto isHome = [&] {
            if (target == "stands still") duel.race.Hub(1).m_vehicleRigidbody->SetVelocity({});
            if (target == "is far ahead") duel.Keep(2, 60);
            farthest = std::max(
                farthest, glm::distance(rig.GetObject().GetWorldPose().position, duel.race.Bike(0).GetPosition()));
            return !duel.Rider(0).currentAbility;
        };
        EXPECT_TRUE(duel.race.StepUntil(isHome, 1.6)) << "the whole move takes longer";
        EXPECT_LT(farthest, 20);
    }
}

TEST(LeapTest, WhoHasLeaptOverLeapsHomeBeforeTheBikesAreTooFarApart) {
    Duel duel("MORTVALE", "KORINNA");
    const Object& rider = duel.Rider(0).GetObject();
    ASSERT_TRUE(duel.Start(2));
    ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(1).GetCharState() == InAttack; }, 2, 8));
    float farthest = 0;
    for (float ahead = 8; duel.Rider(0).currentAbility && ahead < 300; ahead += 2) { // his own bike has hit a wall
        duel.Ride(1, 2, ahead);
        farthest = std::max(farthest, glm::distance(rider.GetWorldPose().position, duel.race.Bike(0).GetPosition()));
    }
    EXPECT_LT(farthest, 45);
    EXPECT_TRUE(duel.m_hasFallen[1]);
    duel.RideUntilPeace();
    duel.ExpectPeace("torn apart");
}

TEST(LeapTest, WhoIsLeaptAtLeapsAtNobodyElse) {
    Duel duel("TAMIRE", "KORINNA", true);
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(0).mbikeDetached; }, 2, 8));
    if (duel.race.Hub(1).m_targetedVehicleForLocking) duel.race.Hub(1).BreakLocking();
    duel.race.Hub(1).SetTargetVehicle(duel.race.Bike(2));
    duel.Rider(1).FillAbilityHypeByPercentage(2, 100);
    ASSERT_TRUE(duel.Rider(1).StartAbility(2));
    const auto hasLeapt = [&] { return duel.Rider(1).GetRig().IsOn(duel.Rider(2).GetRig()); };
    ASSERT_TRUE(duel.RideUntil([&] { return hasLeapt() || duel.m_hasFallen[1]; }, 2, 8));
    EXPECT_FALSE(hasLeapt());
    duel.RideUntilPeace(2, 8);
    duel.ExpectPeace("leapt");
}

} // namespace
