// Every superstar's special moves in a race: they hit, are reversed, miss or are interrupted, and both riders race on.
#include "engine/storage/GameFile.h"
#include "engine/text/Text.h"
#include "game/combat/Character.h"
#include "game/combat/CombatTest.h"
#include "game/combat/HypeController.h"
#include "game/combat/RPGStats.h"
#include "game/combat/VehicleHealth.h"
#include "game/combat/abilities/AbilityRecord.h"
#include "game/combat/body/FightMoves.h"
#include "game/combat/body/ReactionData.h"
#include "game/combat/body/RiderRig.h"
#include "game/content/AssetDataManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "tests/combat/Duel.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Vask_Combat;
using enum Vask_Combat::Character::CharacterState;

namespace {

// Runs the tests below once for each name listed at INSTANTIATE_TEST_SUITE_P. The name also
// becomes the end of the test's own name, where gtest accepts only letters, digits and
// underscores.
class EverySuperstar : public testing::TestWithParam<const char*> {};

// The three moves follow each other in one duel, so that anything a move leaves behind can disturb
// the next. Meet() brings the riders together again before each of them.
TEST_P(EverySuperstar, ThrowsOthersOffWithEachMove) {
    // Nobody fights himself: TAMIRE meets MORTVALE, and the seven others meet TAMIRE.
    Duel duel(GetParam(), std::string(GetParam()) == "TAMIRE" ? "MORTVALE" : "TAMIRE");
    ASSERT_EQ(duel.Rider(0).abilities.size(), 3u);
    for (int i = 0; i < 3; ++i) {
        const BaseAttack& ability = *duel.Rider(0).abilities[static_cast<std::size_t>(i)];
        const bool isLeap = ability.abilityType == AbilityBasicTypes::Long_Range;
        duel.Meet();
        // A blow may go to the armour or to the health. Both are noted, and a loss in either
        // counts as hurt.
        const float health = duel.race.Hub(1).m_vehicleHealth->m_health,
                    armour = duel.race.Hub(1).m_vehicleHealth->m_armor;
        ASSERT_TRUE(duel.Start(i)) << ability.abilityID;
        EXPECT_FALSE(duel.Rider(0).StartAbility(i)) << "one at a time";
        // A leap needs its target 8 ahead at a gap of 2, while the other moves work side by side
        // at 1.15. The same pair of numbers goes to each ride of a move.
        duel.RideUntilPeace(isLeap ? 2.0f : 1.15f, isLeap ? 8.0f : 0.0f);
        EXPECT_TRUE(duel.m_hasFallen[1]) << ability.abilityID;
        EXPECT_FALSE(duel.m_hasFallen[0]) << ability.abilityID;
        const bool isHurt =
            duel.race.Hub(1).m_vehicleHealth->m_health < health || duel.race.Hub(1).m_vehicleHealth->m_armor < armour;
        EXPECT_TRUE(isHurt) << ability.abilityID;
        // A move that was reversed or missed keeps a fill of 1 or more. Below a half, this one has
        // been paid for.
        EXPECT_LT(duel.Rider(0).m_hypeManager->GetAbilityFillAmount(ability), 0.5f);
        duel.ExpectPeace(ability.abilityID);
    }
}

TEST_P(EverySuperstar, IsBackFromHisLeapWhenTheCameraIs) {
    Duel duel(GetParam(), std::string(GetParam()) == "TAMIRE" ? "MORTVALE" : "TAMIRE");
    ASSERT_TRUE(duel.Start(2));
    // The times of cuts count from the start of the move, so the world's time is read directly
    // after Start(). currentAbility has to be read now as well, since it is null once the move is
    // over. The move needs at least one cut.
    const double back = duel.race.m_world.m_time + duel.Rider(0).currentAbility->GetMove().cuts.back().time;
    ASSERT_TRUE(duel.RideUntil([&] { return duel.race.m_world.m_time >= back; }, 2, 8));
    EXPECT_LT(glm::distance(duel.Rider(0).GetObject().GetWorldPose().position, duel.race.Bike(0).GetPosition()), 2);
}

// A superstar whose name is not in this list gets neither of the tests above.
INSTANTIATE_TEST_SUITE_P(All, EverySuperstar,
                         testing::Values("MORTVALE", "DAGO_KRELLIS", "NALE_OSTRAVIN", "QUORIN_V", "SELVA_ORTHENE",
                                         "OTTO_VELMIRE", "TAMIRE", "KORINNA"),
                         [](const auto& test) { return std::string(test.param); });

// The strength is set to 200 and the first move must take 100, half of it. Punches and kicks are
// set to 0 so that they add nothing, and only the growth of m_damageTaken counts, whatever it was
// before.
TEST(AbilityTest, HitsByItsPartOfTheRidersStrength) {
    Duel duel("MORTVALE", "TAMIRE");
    Vehicle& bike = duel.race.Bike(0);
    bike.m_damage = 200;
    bike.m_criticalMultiplier = 100;
    bike.m_punchDamage = bike.m_kickDamage = 0;
    const float before = duel.race.Hub(1).m_damageTaken;
    ASSERT_TRUE(duel.Start(0));
    duel.RideUntilPeace();
    EXPECT_FLOAT_EQ(duel.race.Hub(1).m_damageTaken - before, 100);
}

// A hug with three squeezes: the arms don't fly open again at each of them.
TEST(AbilityTest, TheStopsOfFurtherBlowsStandStillWhereTheyCome) {
    Duel duel("MORTVALE", "TAMIRE");
    const RiderRig& rig = duel.Rider(0).GetRig();
    const BaseAttack& hug = *duel.Rider(0).abilities[0];
    ASSERT_TRUE(duel.Start(0));
    int stops = 0;
    bool mayStop = false;
    Vec3 before{0};
    ASSERT_TRUE(duel.RideUntil([&] {
        // The hand is measured in the space of the rig's object, otherwise the ride along the road
        // would count as movement of the arm.
        const Vec3 hand = rig.GetObject().GetWorldPose().ToLocal(rig.GetBone("LeftHand").GetWorldPose().position);
        // A stop is a held frame that follows a free frame of the Action phase. mayStop comes from
        // the frame before and is false during a hold, so a hold of ten frames counts once. At the
        // stop the hand may be at most 0.2 from where it was one frame earlier.
        const bool stopsNow = mayStop && rig.IsHeld();
        stops += stopsNow;
        EXPECT_TRUE(!stopsNow || glm::distance(hand, before) < 0.2f) << stops;
        before = hand;
        mayStop = hug.abilityState == AbilityState::Action && !rig.IsHeld();
        return !duel.Rider(0).currentAbility;
    }));
    EXPECT_EQ(stops, 3);
}

// A move needs its target near, not its skin. Its further blows touch it, and must not count as another hit.
TEST(AbilityTest, AMoveThatReachesWithoutTouchingThrowsOffAsWell) {
    for (const float gap : {1.15f, 1.6f, 1.9f}) {
        // Each gap gets its own duel, so that a fall at 1.15 can't pass for one at 1.6.
        Duel duel("KORINNA", "TAMIRE");
        duel.race.Bike(0).m_isAI = true; // nobody brings the target nearer for it
        ASSERT_TRUE(duel.Start(1));
        duel.RideUntilPeace(gap);
        EXPECT_TRUE(duel.m_hasFallen[1]) << gap;
    }
}

// Each move is turned round in the first step in which CanCounter() allows it. The target then
// stays in the saddle, and the attacker keeps his hype, because a reversed move doesn't count as
// used.
TEST(AbilityTest, WhoIsAttackedMayTurnAMoveRoundUntilShortlyBeforeItLands) {
    for (const char* attacker : {"DAGO_KRELLIS", "TAMIRE"}) { // the counter's fist doesn't reach up to her head
        SCOPED_TRACE(attacker);
        Duel duel(attacker, "QUORIN_V");
        for (int i = 0; i < 3; ++i) {
            const BaseAttack& ability = *duel.Rider(0).abilities[static_cast<std::size_t>(i)];
            const bool isLeap = ability.abilityType == AbilityBasicTypes::Long_Range;
            duel.Meet();
            // The counter and its listener are new for each move, so the 1 expected below belongs
            // to this reversal alone.
            int successes = 0;
            struct : Living {
            } listener;
            duel.Rider(1).ReversalSuccessfull.Add(&listener, [&successes] { ++successes; });
            ASSERT_TRUE(duel.Start(i));
            ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(1).CanCounter(); }, isLeap ? 2.0f : 1.15f,
                                       isLeap ? 8.0f : 0.0f));
            duel.Rider(1).InvokeReversal();
            EXPECT_EQ(successes, 1) << ability.abilityID;
            // The counter is looked for one step after the reversal, not in the same moment.
            duel.Ride(1, isLeap ? 2.0f : 1.15f, isLeap ? 8.0f : 0.0f);
            EXPECT_TRUE(duel.IsCounterShownOver(1)) << ability.abilityID;
            duel.RideUntilPeace(isLeap ? 2.0f : 1.15f, isLeap ? 8.0f : 0.0f);
            EXPECT_FALSE(duel.m_hasFallen[1]) << ability.abilityID;
            // The first move is at close range and its attacker is only interrupted, so i = 0
            // expects no fall. For i = 1 and the leap at i = 2 the counter throws him off.
            EXPECT_EQ(duel.m_hasFallen[0], i > 0) << ability.abilityID;
            EXPECT_GE(duel.Rider(0).m_hypeManager->GetAbilityFillAmount(ability), 1) << "was not used up";
            duel.ExpectPeace(ability.abilityID);
        }
    }
}

// Something comes between the reversal and the blow of the counter: either the gap grows to 3, or
// a third rider announces an attack. The counter must reach the first attacker in both cases.
TEST(AbilityTest, ACounterHitsWhomItTurnsRoundWhateverComesBetween) {
    for (const bool isFar : {true, false}) { // for the fist; else a third rider attacks
        SCOPED_TRACE(isFar);
        Duel duel("DAGO_KRELLIS", "QUORIN_V", true);
        Character &attacker = duel.Rider(0), &target = duel.Rider(1);
        duel.race.Bike(0).m_isAI = isFar; // nobody keeps the target beside him
        duel.Meet();
        ASSERT_TRUE(duel.Start(isFar ? 0 : 1));
        ASSERT_TRUE(duel.RideUntil([&] { return target.CanCounter(); }));
        target.InvokeReversal();
        // The target is told directly of the third rider's attack. That rider need not be near or
        // begin a move for it.
        if (!isFar) target.OpponentStartedAbility(*duel.Rider(2).abilities[0]);
        // A hit shows as a fall or, if he stays in the saddle, as a reaction on his rig. GetMove()
        // is null while the rig plays nothing, so it is tested first.
        const auto isHit = [&] {
            const FightMove* move = attacker.GetRig().GetMove();
            return duel.m_hasFallen[0] || (move && move->isReaction);
        };
        EXPECT_TRUE(duel.RideUntil(isHit, isFar ? 3 : 1.15f, 0, 2));
        // With isFar the first move was reversed and its attacker stays up; without it the second
        // was, and he falls. The two values therefore always differ.
        EXPECT_NE(duel.m_hasFallen[0], isFar) << "moves at close range are only interrupted";
    }
}

TEST(AbilityTest, AMoveEndsWhenAThirdRiderStrikesWhoeverCountersIt) {
    for (const int i : {0, 1, 2}) {
        Duel duel("DAGO_KRELLIS", "QUORIN_V", true);
        Character &attacker = duel.Rider(0), &target = duel.Rider(1);
        SCOPED_TRACE(attacker.abilities[static_cast<std::size_t>(i)]->abilityID);
        const float gap = i == 2 ? 2 : 1.15f, ahead = i == 2 ? 8.0f : 0; // the last one is a leap
        ASSERT_TRUE(duel.Start(i));
        ASSERT_TRUE(duel.RideUntil([&] { return target.CanCounter(); }, gap, ahead));
        target.InvokeReversal();
        // The move is noted while currentAbility is still set. Later its address tells whether the
        // rig still plays this very move, even when the ability is gone.
        const FightMove& move = attacker.currentAbility->GetMove();
        // The third rider strikes only when the attacker's rig plays the move, because before that
        // there would be nothing to break off.
        ASSERT_TRUE(duel.RideUntil([&] { return attacker.GetRig().GetMove() == &move; }, gap, ahead));
        target.StartReactionTo(duel.Rider(2), {"pressed"});
        duel.Ride(2, gap, ahead);
        EXPECT_NE(attacker.GetRig().GetMove(), &move);
        // Only the attacker's move has ended. The target still counts as attacked two steps after
        // the third rider's blow.
        EXPECT_EQ(target.GetCharState(), InAttack);
        duel.RideUntilPeace(gap, ahead);
        duel.ExpectPeace("given up");
    }
}

TEST(AbilityTest, AMoveWithoutATargetUsesItsHypeAndEnds) {
    static const AbilityRecord record{.kind = AbilityBasicTypes::Independent, .move = "giveUp"};
    Duel duel("OTTO_VELMIRE", "KORINNA");
    Character& rider = duel.Rider(0);
    rider.abilities[1] = &BaseAttack::Make(rider, "SHRUG", record);
    // The new move goes into the list first and the controller is built afterwards, so that it
    // starts with a rider who already has this move.
    rider.m_hypeManager = std::make_unique<HypeController>(rider);
    ASSERT_TRUE(duel.Start(1));
    EXPECT_EQ(rider.GetCharState(), IndependentAttack);
    // Without a target there is no hit to wait for, so the hype is gone as soon as the move
    // starts. Moves with a target keep theirs if they miss or are reversed.
    EXPECT_EQ(rider.m_hypeManager->GetAbilityFillAmount(*rider.abilities[1]), 0);
    duel.RideUntilPeace();
    EXPECT_FALSE(duel.m_hasFallen[0] || duel.m_hasFallen[1]);
    duel.ExpectPeace("alone");
}

TEST(AbilityTest, EveryAbilityOfTheContentHasItsMove) {
    for (const auto& [name, abilities] : AbilityFile::Get().abilities) {
        // The content's files have names in lower case: TAMIRE is read from content/tamire.json.
        // The ids come from the first star's record, so the file needs at least one star.
        const auto file = ReadGameFile<NewMasterConfig::CharacterUpgrade>("content/" + Lower(name) + ".json");
        for (const std::string& id : file.data.stars.front()->data.abilities)
            EXPECT_TRUE(abilities.Has(id)) << name << " " << id;
    }
}

TEST(AbilityTest, ButtonsShowTheIconsThatTheRosterShows) {
    Duel duel("DAGO_KRELLIS", "QUORIN_V");
    for (const auto& ability : duel.Rider(0).abilities)
        EXPECT_EQ(ability->abilityImage, AssetDataManager::GetAbilityIcon("DAGO_KRELLIS", ability->abilityID).icon);
}

TEST(AbilityTest, WhoeverWantsToTurnAMoveRoundTooLateIsHit) {
    Duel duel("DAGO_KRELLIS", "QUORIN_V");
    const BaseAttack& ability = *duel.Rider(0).abilities[0];
    int late = 0;
    struct : Living {
    } listener;
    duel.Rider(1).ReversalTooLate.Add(&listener, [&late] { ++late; });
    ASSERT_TRUE(duel.Start(0));
    // This stops in the short time between the end of the reversal window and the blow. If the
    // move had already left Prep, a failed reversal would say nothing about being too late, hence
    // the check of the state.
    ASSERT_TRUE(duel.RideUntil([&] { return !ability.CanBeReversed(); }));
    ASSERT_EQ(ability.abilityState, AbilityState::Prep) << "has hit already";
    duel.Rider(1).InvokeReversal();
    EXPECT_EQ(late, 1);
    duel.RideUntilPeace();
    EXPECT_TRUE(duel.m_hasFallen[1]);
    duel.ExpectPeace("too late");
}

TEST(AbilityTest, WithoutItsTargetInReachAMoveEndsInTheAir) {
    Duel duel("MORTVALE", "KORINNA");
    for (int i = 0; i < 2; ++i) {
        // The move may start only when the opponent is out of range, so the gap opens to 6 first.
        // It stays at 6 until peace, or the opponent could come back into reach and be hit after
        // all.
        ASSERT_TRUE(duel.RideUntil([&] { return !duel.Rider(0).mEnemyInRange; }, 6));
        ASSERT_TRUE(duel.Start(i));
        duel.RideUntilPeace(6);
        EXPECT_FALSE(duel.m_hasFallen[0] || duel.m_hasFallen[1]);
        // A miss costs nothing: the move is still fully charged afterwards.
        EXPECT_GE(
            duel.Rider(0).m_hypeManager->GetAbilityFillAmount(*duel.Rider(0).abilities[static_cast<std::size_t>(i)]),
            1);
        duel.ExpectPeace("missed " + std::to_string(i));
    }
}

// Players regain control of their bike a second after a punch, but not while it holds another one.
TEST(AbilityTest, NobodySteersHisOwnBikeWhileItHoldsAnother) {
    Duel duel("DAGO_KRELLIS", "QUORIN_V");
    VehicleUpdater& hub = duel.race.Hub(0);
    duel.Rider(0).ResetCharacter();
    ASSERT_TRUE(duel.Start(0));
    ASSERT_TRUE(duel.RideUntil([&] { return hub.m_isControllingTargetVehicle; }));
    const double start = duel.race.m_world.m_time;
    // The ride ends when either flag falls, and the next check tells which it was. The other bike
    // must be free by the time the player steers again.
    ASSERT_TRUE(duel.RideUntil([&] { return !hub.m_isControllingTargetVehicle || !hub.m_abilityAutoControllPlayer; }));
    EXPECT_FALSE(hub.m_isControllingTargetVehicle) << "he steers";
    // The hold has to outlast the second after which a punch gives control back. With a shorter
    // one the test couldn't tell the two rules apart.
    EXPECT_GT(duel.race.m_world.m_time - start, 1);
}

TEST(AbilityTest, ThePlayerSteersAgainASecondAfterHisHopWhateverHeDoes) {
    Duel duel("TAMIRE", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(1));
    ASSERT_TRUE(duel.RideUntil([&] { return !duel.Rider(0).currentAbility; }));
    EXPECT_TRUE(duel.race.Hub(0).m_abilityAutoControllPlayer);
    // At 50 steps a second, 52 steps are 1.04 seconds. The rig's end is raised at steps 0, 10, 20,
    // 30, 40 and 50. If each began the second anew, the last would have only 2 steps behind it,
    // and the player still couldn't steer.
    for (int i = 0; i < 52; ++i) {
        if (i % 10 == 0) duel.Rider(0).GetRig().m_onEnd.Raise(); // as when he has boosted or landed
        duel.Ride(1);
    }
    EXPECT_FALSE(duel.race.Hub(0).m_abilityAutoControllPlayer);
}

TEST(AbilityTest, OnlyThePlayerGetsAwayWhileAMoveBegins) {
    for (const std::size_t attacker : {0, 1}) {
        Duel duel("DAGO_KRELLIS", "QUORIN_V");
        duel.Meet();
        Character &owner = duel.Rider(attacker), &target = duel.Rider(1 - attacker);
        // Either rider may be the attacker here, so his hype is filled by hand and the move is
        // started on the rider himself, not through the duel's Start().
        owner.m_hypeManager->FillAbilityHypeByPercentage(*owner.abilities[0], 100);
        ASSERT_TRUE(owner.StartAbility(0));
        Body& body = *duel.race.Hub(1 - attacker).m_vehicleRigidbody;
        // The race is stepped without the gap that the duel's own rides take, so that braking can
        // open one. A factor of 0.9 at each step leaves about 35% of the speed after ten steps, if
        // nothing pushes against it.
        ASSERT_TRUE(duel.race.StepUntil([&] {
            body.SetVelocity(body.GetVelocity() * 0.9f); // brakes
            return target.GetCharState() == InAttack || !owner.currentAbility;
        }));
        // The player, rider 0, still catches an opponent who brakes. When the opponent attacks,
        // the braking player gets away and the move ends without him.
        EXPECT_EQ(target.GetCharState() == InAttack, attacker == 0);
    }
}

TEST(AbilityTest, AKickFromItsTargetStopsAMoveThatHasOnlyBegun) {
    Duel duel("QUORIN_V", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(0));
    // Three steps are 0.06 seconds: the move has begun but has not yet thrown anybody off. The
    // kick cancels it, and both stay in the saddle.
    duel.Ride(3);
    RPGStats kick;
    kick.dealerPlayer = &duel.Rider(1);
    duel.Rider(0).TakeKick(duel.Rider(1), kick);
    EXPECT_EQ(duel.Rider(0).GetCharState(), MoveCancelled);
    duel.RideUntilPeace();
    EXPECT_FALSE(duel.m_hasFallen[0] || duel.m_hasFallen[1]);
    duel.ExpectPeace("kicked");
}

TEST(AbilityTest, WhoGivesUpAboveHisSaddleComesDownToItStepByStep) {
    Duel duel("TAMIRE", "KORINNA");
    Character& rider = duel.Rider(0);
    duel.race.Bike(0).m_isAI = true; // nobody keeps her target beside her
    // The hips are measured in the bike's space, so that slopes of the road don't count as
    // climbing or falling.
    const auto height = [&] {
        return duel.race.Bike(0).GetPose().ToLocal(rider.GetRig().GetBone("Hips").GetWorldPose().position).y;
    };
    ASSERT_TRUE(duel.Start(0));
    float before = height(), highest = 0, drop = 0;
    const auto isOver = [&] {
        const float now = height();
        highest = std::max(highest, now);
        // While she climbs, the difference is negative and drop keeps its value. It ends as the
        // largest fall between two steps: from 1.9 to 1.8 would be 0.1 and pass, but a jump from
        // 1.9 to 1.0 would be 0.9 and fail.
        drop = std::max(drop, before - now);
        before = now;
        return !rider.currentAbility;
    };
    // The target is 15 ahead, too far for this move, so she has to give up and come down by
    // herself.
    ASSERT_TRUE(duel.RideUntil(isOver, 1.15f, 15));
    EXPECT_GT(highest, 1.8f) << "a handstand";
    EXPECT_LT(drop, 0.2f);
    duel.ExpectPeace("given up");
}

// The attacker is knocked out by the rider he holds. Both end as ragdolls, but the knock-out
// belongs to the one who struck.
TEST(AbilityTest, WhoIsKnockedOutWhileHeHoldsSomebodyCountsAsKnockedOut) {
    Duel duel("MORTVALE", "KORINNA");
    // With this regain, a fall of the victim that was credited to the attacker would lift his
    // health above 0. The check for exactly 0 below would notice it.
    duel.race.m_race->m_sceneData->sceneDataParameter.healthRegainPercentAfterKnockingOpponent = 20;
    duel.Meet();
    ASSERT_TRUE(duel.Start(0));
    ASSERT_TRUE(duel.RideUntil([&] { return duel.Rider(1).GetCharState() == InAttack; }));
    RPGStats punch;
    punch.dealerPlayer = &duel.Rider(1);
    punch.damageGivenByDealer = 1e6f;
    duel.Rider(0).TakePunch(punch);
    EXPECT_EQ(duel.Rider(1).GetCharState(), Ragdoll);
    EXPECT_EQ(duel.race.Hub(0).m_vehicleHealth->m_health, 0);
    EXPECT_EQ(duel.race.Hub(1).m_totalKnocOuts, 1);
}

// Here the kick takes the rider's whole health, so he must end as a ragdoll and not merely with a
// cancelled move. The move that still waited for its target must be gone by the time peace is
// checked.
TEST(AbilityTest, AKickThatKnocksOutLeavesNobodyInTheSaddle) {
    Duel duel("QUORIN_V", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(1)); // waits for its target
    duel.Ride(3);
    RPGStats kick;
    kick.dealerPlayer = &duel.Rider(1);
    kick.damageType = Damage_Type::Kick;
    kick.damageGivenByDealer = 1e6f;
    duel.Rider(0).TakeKick(duel.Rider(1), kick);
    EXPECT_EQ(duel.Rider(0).GetCharState(), Ragdoll);
    duel.RideUntilPeace();
    duel.ExpectPeace("knocked out");
}

TEST(AbilityTest, WhoWinsInTheMiddleOfAMoveCheersAfterIt) {
    Duel duel("MORTVALE", "KORINNA");
    GamePlayDataManager::Instance().SetSelectedRaceMode(RACE_MODE::eRACING_BRAWL);
    ASSERT_TRUE(duel.Start(0));
    const RiderRig& rig = duel.Rider(0).GetRig();
    // The race is won only when the rig plays the move itself, so that the news comes in its
    // middle and not before it.
    ASSERT_TRUE(duel.RideUntil([&] { return rig.GetMove() == &duel.Rider(0).currentAbility->GetMove(); }));
    GameEventManager::Instance().PlayerFinishedRace.Raise();
    // The bow may come only after the move: by then the victim must have fallen. Between the two
    // the rig may play nothing, so GetMove() is tested for null.
    EXPECT_TRUE(duel.RideUntil([&] { return rig.GetMove() && rig.GetMove()->name == "takeABow"; }));
    EXPECT_TRUE(duel.m_hasFallen[1]) << "the move came to its end";
}

// Whatever interrupts a move, and when: both must race on.
TEST(AbilityTest, NothingInTheMiddleLeavesARiderOrABikeBehind) {
    Duel duel("NALE_OSTRAVIN", "DAGO_KRELLIS");
    // Three moves, four moments and five events make 60 rounds in one duel, so what a round leaves
    // behind meets the next one. The moments are steps: 20 are 0.4 seconds and 100 are 2.
    for (int i = 0; i < 3; ++i)
        for (const int moment : {20, 50, 75, 100})
            for (const char* event : {"attacker out", "victim out", "attacker reset", "victim reset", "lock broken"}) {
                const std::string text = event;
                // Damage would add up over the rounds, and a rider could then be out for lack of
                // health and not because of the event under test.
                for (const std::size_t bike : {0, 1}) duel.race.Hub(bike).m_vehicleHealth->m_health = 500;
                duel.Meet();
                ASSERT_TRUE(duel.Start(i));
                duel.Ride(moment);
                const std::size_t who = text.starts_with("victim") ? 1 : 0;
                if (text.ends_with("out")) {
                    // The health is 0 while the ragdoll is switched on, which makes it a
                    // knock-out. It is put back at once, so the rider can race on in the later
                    // rounds.
                    duel.race.Hub(who).m_vehicleHealth->m_health = 0;
                    duel.Rider(who).EnableRagdoll();
                    duel.race.Hub(who).m_vehicleHealth->m_health = 500;
                } else if (text.ends_with("reset")) {
                    duel.race.Hub(who).ResetVehicleToCurrentCP();
                } else if (duel.race.Hub(0).m_targetedVehicleForLocking) {
                    duel.race.Hub(0).BreakLocking();
                }
                duel.RideUntilPeace();
                duel.ExpectPeace(text + " at " + std::to_string(moment) + " of move " + std::to_string(i));
                // The later rounds use the same duel and could fail merely as a consequence, so
                // the first failure ends the test.
                if (testing::Test::HasFailure()) return;
            }
}

// ---- The developers' switches for fights.

CombatTest& MakeTest(Duel& duel) { return duel.race.m_world.NewObject("Test").Add<CombatTest>(); }

TEST(AbilityTest, TheBenchsSwitchesHoldWhileItIsThere) {
    Duel duel("MORTVALE", "TAMIRE");
    duel.m_calm.m_initialLockDelayTimer = 0;
    Character &player = duel.Rider(0), &opponent = duel.Rider(1);
    EXPECT_FALSE(player.StartAbility(0)) << "it has no hype yet";
    for (int i = 0; i < 3; ++i) opponent.FillAbilityHypeByPercentage(i, 100);
    CombatTest& test = MakeTest(duel);
    test.disableAIAttack = true;
    // The opponent's hype is full, so only the switch can refuse this start.
    EXPECT_FALSE(opponent.StartAbility(0));
    test.disableAIAttack = false;

    // Peace, a new meeting and full hype give each choice the same beginning. Independent stands
    // for no attack at all, so a check for a certain kind fails when the opponent does nothing.
    // The reset ends the chosen move before it can hit.
    const auto choose = [&] { // the kind that the opponent would use now
        duel.RideUntilPeace();
        duel.Meet();
        for (int i = 0; i < 3; ++i) opponent.FillAbilityHypeByPercentage(i, 100);
        if (!opponent.PerformAbilityOnPlayer()) return AbilityBasicTypes::Independent;
        const AbilityBasicTypes kind = opponent.currentAbility->abilityType;
        opponent.ResetCharacter();
        return kind;
    };
    using enum AbilityBasicTypes;
    test.performSpecificAbilityType = test.avoidSpecificAbilityType = true;
    test.specificAbilityType = test.avoidAbilityType = Mid_Range; // the one that is wanted counts
    // A single right choice could be chance, so the opponent chooses five times.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(choose(), Mid_Range);
    test.performSpecificAbilityType = false;
    test.avoidAbilityType = Melee;
    for (int i = 0; i < 5; ++i) EXPECT_NE(choose(), Melee);
    test.performSpecificAbilityNumber = true;
    // Number 0 is the move at close range, the very kind that is to be avoided at this point. It
    // is chosen all the same, so the number outranks that switch too.
    test.specificAbilityNum = 0; // outranks the kind
    EXPECT_EQ(choose(), Melee);
    // The moves are numbered 0 to 2. With 3 the number has no effect and the kind to be avoided
    // counts again.
    test.specificAbilityNum = 3; // there is none
    EXPECT_NE(choose(), Melee);

    duel.RideUntilPeace();
    // The same start was refused at the beginning for lack of hype. It succeeds while this switch
    // is on, and is refused again once the bench is destroyed.
    test.disableCoolDownForAbilities = true;
    EXPECT_TRUE(player.StartAbility(0));
    duel.RideUntilPeace();
    duel.race.m_world.Destroy(&test);
    EXPECT_FALSE(player.StartAbility(0));
}

TEST(AbilityTest, TheBenchTimesThePlayersMoves) {
    Duel duel("MORTVALE", "TAMIRE");
    const CombatTest& test = MakeTest(duel);
    ASSERT_TRUE(duel.Start(0));
    EXPECT_TRUE(test.mAbilityStarted);
    EXPECT_TRUE(test.mActionStarted) << "a move at close range acts from its start";
    duel.RideUntilPeace();
    EXPECT_FALSE(test.mAbilityStarted);
    duel.Meet();
    const double start = duel.race.m_world.m_time;
    ASSERT_TRUE(duel.Start(1));
    EXPECT_TRUE(test.mAbilityStarted);
    EXPECT_FALSE(test.mActionStarted) << "this one waits for its target";
    EXPECT_TRUE(duel.RideUntil([&] { return test.mActionStarted; }));
    // The action's time must lie after the moment noted just before this start. A time left over
    // from the first move would be earlier.
    EXPECT_GT(test.mActionStartTime, start);
}

TEST(AbilityTest, VictimsHangWhereTheOffsetForTheirSizeSays) {
    // Two duels differ only in the height of the offset. Their difference is therefore the offset
    // itself, 0.4, wherever the victim would hang without one.
    const auto hold = [](float up) {
        Duel duel("MORTVALE", "TAMIRE");
        Character& victim = duel.Rider(1);
        // The entry for Large is there to be passed over, which needs a victim of another size. If
        // it were taken, both duels would hang her at the same height and the difference would be
        // 0.
        duel.Rider(0).abilities[0]->offsetValues = {{CharacterSize::Large, {0, 9, 0}},
                                                    {victim.characterSize, {0, up, 0}}};
        EXPECT_TRUE(duel.Start(0));
        EXPECT_TRUE(duel.RideUntil([&] { return victim.GetCharState() == InAttack; }));
        duel.Ride(25); // half a second to pull him over
        // The victim is now a child of the attacker's object, so the local height returned below
        // is measured from him and not from the road.
        EXPECT_EQ(victim.GetObject().GetParent(), &duel.Rider(0).GetObject());
        return victim.GetObject().m_local.position.y;
    };
    EXPECT_NEAR(hold(0.4f) - hold(0), 0.4f, 0.01f);
}

} // namespace
