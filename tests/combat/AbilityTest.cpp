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
#include "game/presentation/hud/IndicatorHandler.h"
#include "game/progression/MySuperStar.h"
#include "game/race/GameEventManager.h"
#include "game/records/CharacterUpgrade.h"
#include "game/shell/GameManager.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/VehicleCombatManager.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Vask_Combat;
using enum Vask_Combat::Character::CharacterState;

namespace {

// Two riders side by side who target each other: 0 attacks, 1 is attacked.
class Duel {
public:
    Duel(const std::string& attacker, const std::string& victim, bool hasThird = false) : race(hasThird ? 3 : 2, 99) {
        race.m_race->m_sceneData->sceneDataParameter.healthEmptyCondition = HEALTH_EMPTY_CONDITION::eRESPAWN;
        race.m_racers = {MakeRacer(attacker), MakeRacer(victim)};
        if (hasThird) race.m_racers.push_back(MakeRacer(victim));
        race.m_race->m_vehicleRespawnCPOffsetAfterFall = 1; // the next move, too, begins on a straight
        race.Start();
        race.Step(150);
        race.Hub(0).m_editorAutoControllPlayer = true;
        m_calm = *race.m_race->m_sceneData->m_aggressionData;
        for (Aggressiveness& level : m_calm.aggressiveness)
            level = {.m_lockStage = LOCK_STAGES::eLOCKED,
                     .m_lockStagePercentage = 100,
                     .m_reversalUsagePercentage = 0,
                     .m_abilityUsageDelayAfterClosedLock = 1e9f,
                     .m_abilityUsagePercenetage = 0,
                     .m_aiToAiReversalUsagePercentage = 0};
        m_calm.m_initialLockDelayTimer = 0;
        race.m_race->m_sceneData->m_aggressionData = std::make_shared<AggressivenessProperties>(m_calm);
        race.m_race->m_vehicleCombatManager = std::make_unique<VehicleCombatManager>(*race.m_race);
        Meet();
    }
    void Meet() {
        for (int i = 0; i < 1500 && !Rider(0).mEnemyInRange; ++i) Ride(1);
    }
    static std::shared_ptr<const AI> MakeRacer(const std::string& name) {
        AI racer;
        const auto bikes =
            FromJson<VehicleClassConfigureData>(ReadFile(GameFolder() + "content/vehicle_class_data.json"));
        racer.m_vehicleDataParamerts = bikes.value().data.m_crusierClassData;
        racer.m_playerBikeType = GameManager::charItemCodeToBikeTypeMapping.at(name).m_playerBikeType;
        racer.m_playerHealth = 500;
        racer.m_mySuperStar = std::make_shared<MySuperStar>();
        racer.m_mySuperStar->m_characterShortName = name;
        auto records = std::make_shared<SO_PlayerAbilityPropertyData>();
        for (const auto& [id, record] : AbilityFile::Get().abilities.At(name)) {
            racer.m_mySuperStar->m_abilityNames.push_back(id);
            records->m_ability.push_back(SO_AbilityPropertyData{id, id, 50, 100});
        }
        racer.m_playerAbilityData = records;
        return std::make_shared<AI>(racer);
    }
    Character& Rider(std::size_t i) { return *race.Bike(i).m_playerCharacter; }
    bool Start(int ability) {
        Rider(0).m_hypeManager->FillAbilityHypeByPercentage(*Rider(0).abilities[static_cast<std::size_t>(ability)],
                                                            100);
        return Rider(0).StartAbility(ability);
    }
    void Ride(int frames, float gap = 1.15f, float ahead = 0) {
        for (int i = 0; i < frames; ++i) {
            Keep(gap, ahead);
            race.Step(1);
            m_hasFallen[0] |= Rider(0).GetCharState() == Ragdoll;
            m_hasFallen[1] |= Rider(1).GetCharState() == Ragdoll;
        }
    }
    void Keep(float gap, float ahead) {
        const bool isRacing = race.Bike(0).m_vehicleCurrentState == VEHICLE_STATE::eRACE &&
                              race.Bike(1).m_vehicleCurrentState == VEHICLE_STATE::eRACE;
        VehicleUpdater& attacker = race.Hub(0);
        for (const std::size_t i : {0, 1}) race.Hub(i).StopBoost(); // or they would leave the fight
        if (isRacing && attacker.m_canLock && !attacker.m_targetedVehicleForLocking)
            attacker.SetTargetVehicle(race.Bike(1));
        if (!isRacing || race.Hub(1).m_isControlledByTargetVehicle) return;
        const Pose pose = race.Bike(0).GetPose();
        race.Hub(1).m_vehicleRigidbody->Place(pose.ToWorld({gap, 0, ahead}), pose.rotation);
        race.Hub(1).m_vehicleRigidbody->SetVelocity(race.Hub(0).m_vehicleRigidbody->GetVelocity());
    }
    bool IsPeace() {
        for (const std::size_t i : {0, 1}) {
            const bool isFree = Rider(i).GetCharState() == Driving || Rider(i).GetCharState() == Punch;
            if (!isFree || Rider(i).currentAbility || race.Bike(i).m_vehicleCurrentState != VEHICLE_STATE::eRACE)
                return false;
        }
        return true;
    }
    void RideUntilPeace(float gap = 1.15f, float ahead = 0) {
        constexpr int Least = 10, Most = 50 * 12; // steps
        for (int i = 0; i < Most && (i < Least || !IsPeace()); ++i) Ride(1, gap, ahead);
    }
    bool IsCounterShownOver(std::size_t i) {
        const Object& sign = *race.m_race->m_indicatorHandler->m_ReversalIndicator;
        return sign.IsActive() && sign.GetParent() == &race.Bike(i).GetObject();
    }
    // Back to racing: nobody stuck or held, and time runs.
    void ExpectPeace(const std::string& after) {
        SCOPED_TRACE(after);
        Ride(30); // until both are back in the saddle
        for (const std::size_t i : {0, 1}) {
            const Character& rider = Rider(i);
            EXPECT_TRUE(rider.GetCharState() == Driving || rider.GetCharState() == Punch)
                << i << " is " << static_cast<int>(rider.GetCharState());
            EXPECT_FALSE(rider.currentAbility);
            EXPECT_FALSE(rider.mIncomingAttack);
            EXPECT_FALSE(race.Hub(i).m_isControlledByTargetVehicle);
            EXPECT_FALSE(race.Hub(i).m_isControllingTargetVehicle);
            EXPECT_EQ(race.Bike(i).m_vehicleCurrentState, VEHICLE_STATE::eRACE);
            rider.GetRig().PlaceBones(); // without a window, bones are placed only on request
            EXPECT_LT(glm::distance(rider.spine2->GetWorldPose().position, race.Bike(i).GetPosition()), 1.8f);
        }
        EXPECT_EQ(race.m_world.m_timeScale, 1);
        EXPECT_FALSE(IsCounterShownOver(1));
        m_hasFallen[0] = m_hasFallen[1] = false;
    }
    RaceWorld race;
    AggressivenessProperties m_calm;
    bool m_hasFallen[2]{};
};

class EverySuperstar : public testing::TestWithParam<const char*> {};

TEST_P(EverySuperstar, ThrowsOthersOffWithEachMove) {
    Duel duel(GetParam(), std::string(GetParam()) == "TAMIRE" ? "MORTVALE" : "TAMIRE");
    ASSERT_EQ(duel.Rider(0).abilities.size(), 3u);
    for (int i = 0; i < 3; ++i) {
        const BaseAttack& ability = *duel.Rider(0).abilities[static_cast<std::size_t>(i)];
        const bool isLeap = ability.abilityType == AbilityBasicTypes::Long_Range;
        duel.Meet();
        const float health = duel.race.Hub(1).m_vehicleHealth->m_health,
                    armour = duel.race.Hub(1).m_vehicleHealth->m_armor;
        ASSERT_TRUE(duel.Start(i)) << ability.abilityID;
        EXPECT_FALSE(duel.Rider(0).StartAbility(i)) << "one at a time";
        duel.RideUntilPeace(isLeap ? 2.0f : 1.15f, isLeap ? 8.0f : 0.0f);
        EXPECT_TRUE(duel.m_hasFallen[1]) << ability.abilityID;
        EXPECT_FALSE(duel.m_hasFallen[0]) << ability.abilityID;
        const bool isHurt =
            duel.race.Hub(1).m_vehicleHealth->m_health < health || duel.race.Hub(1).m_vehicleHealth->m_armor < armour;
        EXPECT_EQ(isHurt, !isLeap) << ability.abilityID << ": a leap only throws off";
        EXPECT_LT(duel.Rider(0).m_hypeManager->GetAbilityFillAmount(ability), 0.5f);
        duel.ExpectPeace(ability.abilityID);
    }
}

INSTANTIATE_TEST_SUITE_P(All, EverySuperstar,
                         testing::Values("MORTVALE", "DAGO_KRELLIS", "NALE_OSTRAVIN", "QUORIN_V", "SELVA_ORTHENE",
                                         "OTTO_VELMIRE", "TAMIRE", "KORINNA"),
                         [](const auto& test) { return std::string(test.param); });

// A hug with three squeezes: the arms don't fly open again at each of them.
TEST(AbilityTest, TheStopsOfFurtherBlowsStandStillWhereTheyCome) {
    Duel duel("MORTVALE", "TAMIRE");
    const RiderRig& rig = duel.Rider(0).GetRig();
    const BaseAttack& hug = *duel.Rider(0).abilities[0];
    ASSERT_TRUE(duel.Start(0));
    int stops = 0;
    Vec3 before{0};
    for (int i = 0; i < 150 && duel.Rider(0).currentAbility; ++i) {
        const bool mayStop = hug.abilityState == AbilityState::Action && !rig.IsHeld();
        duel.Ride(1);
        const Vec3 hand = rig.GetObject().GetWorldPose().ToLocal(rig.GetBone("LeftHand").GetWorldPose().position);
        const bool stopsNow = mayStop && rig.IsHeld();
        stops += stopsNow;
        EXPECT_TRUE(!stopsNow || glm::distance(hand, before) < 0.2f) << stops;
        before = hand;
    }
    EXPECT_EQ(stops, 3);
}

// A move needs its target near, not its skin. Its further blows touch it, and must not count as another hit.
TEST(AbilityTest, AMoveThatReachesWithoutTouchingThrowsOffAsWell) {
    for (const float gap : {1.15f, 1.6f, 1.9f}) {
        Duel duel("KORINNA", "TAMIRE");
        duel.race.Bike(0).m_isAI = true; // nobody brings the target nearer for it
        ASSERT_TRUE(duel.Start(1));
        duel.RideUntilPeace(gap);
        EXPECT_TRUE(duel.m_hasFallen[1]) << gap;
    }
}

TEST(AbilityTest, WhoIsAttackedMayTurnAMoveRoundUntilShortlyBeforeItLands) {
    for (const char* attacker : {"DAGO_KRELLIS", "TAMIRE"}) { // the counter's fist doesn't reach up to her head
        SCOPED_TRACE(attacker);
        Duel duel(attacker, "QUORIN_V");
        for (int i = 0; i < 3; ++i) {
            const BaseAttack& ability = *duel.Rider(0).abilities[static_cast<std::size_t>(i)];
            const bool isLeap = ability.abilityType == AbilityBasicTypes::Long_Range;
            duel.Meet();
            int successes = 0;
            struct : Living {
            } listener;
            duel.Rider(1).ReversalSuccessfull.Add(&listener, [&successes] { ++successes; });
            ASSERT_TRUE(duel.Start(i));
            duel.Ride(12, isLeap ? 2.0f : 1.15f, isLeap ? 8.0f : 0.0f);
            duel.Rider(1).InvokeReversal();
            EXPECT_EQ(successes, 1) << ability.abilityID;
            duel.Ride(1, isLeap ? 2.0f : 1.15f, isLeap ? 8.0f : 0.0f);
            EXPECT_TRUE(duel.IsCounterShownOver(1)) << ability.abilityID;
            duel.RideUntilPeace(isLeap ? 2.0f : 1.15f, isLeap ? 8.0f : 0.0f);
            EXPECT_FALSE(duel.m_hasFallen[1]) << ability.abilityID;
            EXPECT_EQ(duel.m_hasFallen[0], i > 0) << ability.abilityID;
            EXPECT_GE(duel.Rider(0).m_hypeManager->GetAbilityFillAmount(ability), 1) << "was not used up";
            duel.ExpectPeace(ability.abilityID);
        }
    }
}

TEST(AbilityTest, ACounterHitsWhomItTurnsRoundWhateverComesBetween) {
    for (const bool isFar : {true, false}) { // for the fist; else a third rider attacks
        SCOPED_TRACE(isFar);
        Duel duel("DAGO_KRELLIS", "QUORIN_V", true);
        Character &attacker = duel.Rider(0), &target = duel.Rider(1);
        duel.race.Bike(0).m_isAI = isFar; // nobody keeps the target beside him
        duel.Meet();
        ASSERT_TRUE(duel.Start(isFar ? 0 : 1));
        for (int i = 0; i < 100 && !target.CanCounter(); ++i) duel.Ride(1);
        target.InvokeReversal();
        if (!isFar) target.OpponentStartedAbility(*duel.Rider(2).abilities[0]);
        bool isHit = false;
        for (int i = 0; i < 100 && !isHit; ++i) {
            duel.Ride(1, isFar ? 3 : 1.15f);
            const FightMove* move = attacker.GetRig().GetMove();
            isHit = duel.m_hasFallen[0] || (move && move->isReaction);
        }
        EXPECT_TRUE(isHit);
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
        for (int step = 0; step < 100 && !target.CanCounter(); ++step) duel.Ride(1, gap, ahead);
        target.InvokeReversal();
        duel.Ride(5, gap, ahead);
        const FightMove& move = attacker.currentAbility->GetMove();
        ASSERT_EQ(attacker.GetRig().GetMove(), &move);
        target.StartReactionTo(duel.Rider(2), {"pressed"});
        duel.Ride(2, gap, ahead);
        EXPECT_NE(attacker.GetRig().GetMove(), &move);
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
    rider.m_hypeManager = std::make_unique<HypeController>(rider);
    ASSERT_TRUE(duel.Start(1));
    EXPECT_EQ(rider.GetCharState(), IndependentAttack);
    EXPECT_EQ(rider.m_hypeManager->GetAbilityFillAmount(*rider.abilities[1]), 0);
    duel.RideUntilPeace();
    EXPECT_FALSE(duel.m_hasFallen[0] || duel.m_hasFallen[1]);
    duel.ExpectPeace("alone");
}

TEST(AbilityTest, EveryAbilityOfTheContentHasItsMove) {
    for (const auto& [name, abilities] : AbilityFile::Get().abilities) {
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
    for (int i = 0; i < 100 && (ability.CanBeReversed() || i < 10); ++i) duel.Ride(1);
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
        duel.Ride(20, 6);
        ASSERT_TRUE(duel.Start(i));
        duel.RideUntilPeace(6);
        EXPECT_FALSE(duel.m_hasFallen[0] || duel.m_hasFallen[1]);
        EXPECT_GE(
            duel.Rider(0).m_hypeManager->GetAbilityFillAmount(*duel.Rider(0).abilities[static_cast<std::size_t>(i)]),
            1);
        duel.ExpectPeace("missed " + std::to_string(i));
    }
}

TEST(AbilityTest, APauseHoldsALeapingRiderInTheAir) {
    Duel duel("KORINNA", "TAMIRE");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    const Object& rider = duel.Rider(0).GetObject();
    for (int i = 0; i < 100 && rider.m_local.position == Vec3(0); ++i) duel.Ride(1, 2, 8);
    duel.race.m_race->OnGamePause();
    duel.race.Step(3);
    const Vec3 place = rider.m_local.position;
    duel.race.Step(50);
    EXPECT_EQ(rider.m_local.position, place);
}

// Players regain control of their bike a second after a punch, but not while it holds another one.
TEST(AbilityTest, NobodySteersHisOwnBikeWhileItHoldsAnother) {
    Duel duel("DAGO_KRELLIS", "QUORIN_V");
    VehicleUpdater& hub = duel.race.Hub(0);
    duel.Rider(0).ResetCharacter();
    ASSERT_TRUE(duel.Start(0));
    int held = 0;
    for (int i = 0; i < 100; ++i) {
        duel.Ride(1);
        if (!hub.m_isControllingTargetVehicle) continue;
        ++held;
        ASSERT_TRUE(hub.m_abilityAutoControllPlayer) << held;
    }
    EXPECT_GT(held, 20);
}

TEST(AbilityTest, ThePlayerSteersAgainASecondAfterHisLeapWhateverHeDoes) {
    Duel duel("TAMIRE", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    while (duel.Rider(0).GetCharState() == LongRangeAttack) duel.Ride(1, 2, 8);
    EXPECT_TRUE(duel.race.Hub(0).m_abilityAutoControllPlayer);
    for (int i = 0; i < 52; ++i) {
        if (i % 10 == 0) duel.Rider(0).GetRig().m_onEnd.Raise(); // as when he has boosted or landed
        duel.Ride(1, 2, 8);
    }
    EXPECT_FALSE(duel.race.Hub(0).m_abilityAutoControllPlayer);
}

TEST(AbilityTest, OnlyThePlayerGetsAwayWhileAMoveBegins) {
    for (const std::size_t attacker : {0, 1}) {
        Duel duel("DAGO_KRELLIS", "QUORIN_V");
        duel.Meet();
        Character &owner = duel.Rider(attacker), &target = duel.Rider(1 - attacker);
        owner.m_hypeManager->FillAbilityHypeByPercentage(*owner.abilities[0], 100);
        ASSERT_TRUE(owner.StartAbility(0));
        bool isHit = false;
        for (int i = 0; i < 150; ++i) {
            Body& body = *duel.race.Hub(1 - attacker).m_vehicleRigidbody;
            if (!isHit) body.SetVelocity(body.GetVelocity() * 0.9f); // brakes
            duel.race.Step(1);
            isHit |= target.GetCharState() == InAttack;
        }
        EXPECT_EQ(isHit, attacker == 0);
    }
}

TEST(AbilityTest, ALeapMissesWhoeverBoostsAway) {
    Duel duel("KORINNA", "TAMIRE");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    duel.Ride(22, 2, 8);
    for (int i = 0; i < 12; ++i) {
        duel.race.Step(1);
        duel.race.Hub(1).m_currentSpeed += 20;
    }
    duel.RideUntilPeace(2, 8);
    EXPECT_TRUE(duel.m_hasFallen[0]);
    EXPECT_FALSE(duel.m_hasFallen[1]);
    duel.ExpectPeace("missed leap");
}

TEST(AbilityTest, AKickFromItsTargetStopsAMoveThatHasOnlyBegun) {
    Duel duel("QUORIN_V", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(0));
    duel.Ride(3);
    RPGStats kick;
    kick.dealerPlayer = &duel.Rider(1);
    duel.Rider(0).TakeKick(duel.Rider(1), kick);
    EXPECT_EQ(duel.Rider(0).GetCharState(), MoveCancelled);
    duel.RideUntilPeace();
    EXPECT_FALSE(duel.m_hasFallen[0] || duel.m_hasFallen[1]);
    duel.ExpectPeace("kicked");
}

TEST(AbilityTest, WhoIsKickedAfterHisLeapLeapsHomeAgain) {
    Duel duel("TAMIRE", "KORINNA");
    const auto seat = [&duel] { // where his back is, as seen from his own bike
        duel.Rider(0).GetRig().PlaceBones();
        return duel.race.Bike(0).GetPose().ToLocal(duel.Rider(0).spine2->GetWorldPose().position);
    };
    duel.Meet();
    ASSERT_TRUE(duel.Start(1));
    for (int i = 0; i < 100 && !duel.Rider(0).mbikeDetached; ++i) duel.Ride(1);
    duel.Ride(6);
    RPGStats kick;
    kick.dealerPlayer = &duel.Rider(1);
    duel.Rider(0).TakeKick(duel.Rider(1), kick);
    Vec3 before = seat();
    float jump = 0;
    for (int i = 0; i < 100 && duel.Rider(0).currentAbility; ++i) {
        duel.Ride(1);
        jump = glm::distance(seat(), before); // the last one
        before = seat();
    }
    EXPECT_LT(jump, 0.2f);
    duel.ExpectPeace("kicked in the air");
}

TEST(AbilityTest, WhoGivesUpAboveHisSaddleComesDownToItStepByStep) {
    Duel duel("TAMIRE", "KORINNA");
    Character& rider = duel.Rider(0);
    duel.race.Bike(0).m_isAI = true; // nobody keeps her target beside her
    const auto height = [&] {
        return duel.race.Bike(0).GetPose().ToLocal(rider.GetRig().GetBone("Hips").GetWorldPose().position).y;
    };
    ASSERT_TRUE(duel.Start(0));
    float highest = 0, drop = 0;
    for (int i = 0; i < 100 && rider.currentAbility; ++i) {
        const float before = height();
        duel.Ride(1, 1.15f, 15);
        highest = std::max(highest, before);
        drop = std::max(drop, before - height());
    }
    EXPECT_GT(highest, 1.8f) << "a handstand";
    EXPECT_LT(drop, 0.2f);
    duel.ExpectPeace("given up");
}

TEST(AbilityTest, WhoIsPutBackOnTheRoadTakesNobodyAlong) {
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
        for (int i = 0; i < 150 && !other.IsOn(duel.Rider(c.putBack).GetRig()); ++i) duel.Ride(1, c.gap, c.ahead);
        duel.Ride(15, c.gap, c.ahead);
        const Vehicle& bike = duel.race.Bike(c.putBack);
        duel.race.Hub(c.putBack).SwitchCurrentVehicleState(VEHICLE_STATE::eRESET);
        for (int i = 0; i < 50 && bike.m_vehicleCurrentState == VEHICLE_STATE::eRESET; ++i) duel.race.Step(1);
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
TEST(AbilityTest, ACounterThatMeetsALeapInTheAirThrowsItOff) {
    Duel duel("TAMIRE", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    duel.Rider(1).InvokeReversal();
    for (int i = 0; i < 150 && duel.Rider(1).GetCharState() != Attack; ++i) duel.Ride(1, 2, 8);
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

TEST(AbilityTest, NothingThatHisTargetDoesCarriesALeapingRiderAway) {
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
        duel.Ride(20, 2, 8);
        if (isLeapingBack) {
            duel.race.Hub(1).SetTargetVehicle(duel.race.Bike(0));
            target.FillAbilityHypeByPercentage(2, 100);
            ASSERT_TRUE(target.StartAbility(2));
        }
        float most = 0; // metres in a step, beside his own bike's
        for (int i = 0; i < 60; ++i) {
            const Vec3 before = way();
            duel.Keep(2, 8);
            const Pose bike = duel.race.Bike(1).GetPose();
            if (isRearing && duel.Rider(0).GetRig().IsOn(target.GetRig()))
                duel.race.Hub(1).m_vehicleRigidbody->Place(bike.position, bike.rotation * AngleAxis(-40, {1, 0, 0}));
            duel.race.Step(1);
            most = std::max(most, glm::distance(way(), before));
        }
        EXPECT_GT(most, 0.5f) << "has not leapt";
        EXPECT_LT(most, 1);
        duel.RideUntilPeace(2, 8);
        duel.ExpectPeace("leapt");
    }
}

TEST(AbilityTest, WhoLeapsAtSomebodyIsNotLiftedByHisFall) {
    Duel duel("TAMIRE", "KORINNA");
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    for (int i = 0; i < 100 && !duel.Rider(0).GetRig().IsOn(duel.Rider(1).GetRig()); ++i) duel.Ride(1, 2, 8);
    duel.Ride(5, 2, 8);
    const auto height = [&duel] { return duel.Rider(0).GetObject().GetWorldPose().position.y; };
    const float before = height();
    duel.Rider(1).EnableRagdollForCrash(); // as when somebody else was quicker
    duel.Ride(1, 2, 8);
    EXPECT_NEAR(height(), before, 0.5f);
    duel.RideUntilPeace(2, 8);
    duel.ExpectPeace("leapt");
}

TEST(AbilityTest, NobodyLeapsSoFarThatHeHasToFlyHome) {
    for (const std::string target : {"stands still", "is far ahead", "is out as he leaps", "is out in mid-leap"}) {
        SCOPED_TRACE(target);
        Duel duel("TAMIRE", "KORINNA", true);
        const RiderRig& rig = duel.Rider(0).GetRig();
        duel.Meet();
        ASSERT_TRUE(duel.Start(2));
        duel.Ride(15, 2, 8);
        const auto eliminate = [&] { duel.race.m_race->m_allVehicleHelper->EliminateVehicle(duel.race.Bike(1)); };
        if (target == "is out as he leaps") eliminate();
        float farthest = 0;
        for (int i = 0; i < 100; ++i) {
            if (target == "stands still") duel.race.Hub(1).m_vehicleRigidbody->SetVelocity({});
            if (target == "is far ahead") duel.Keep(2, 60);
            if (target == "is out in mid-leap" && i == 18) eliminate();
            duel.race.Step(1);
            farthest = std::max(
                farthest, glm::distance(rig.GetObject().GetWorldPose().position, duel.race.Bike(0).GetPosition()));
        }
        EXPECT_LT(farthest, 20);
        EXPECT_FALSE(duel.Rider(0).currentAbility);
    }
}

TEST(AbilityTest, WhoHasLeaptOverLeapsHomeBeforeTheBikesAreTooFarApart) {
    Duel duel("MORTVALE", "KORINNA");
    const Object& rider = duel.Rider(0).GetObject();
    ASSERT_TRUE(duel.Start(2));
    float ahead = 8, farthest = 0;
    for (int i = 0; i < 150; ++i) {
        if (duel.Rider(1).GetCharState() == InAttack) ahead += 2; // his own bike has hit a wall
        duel.Ride(1, 2, ahead);
        farthest = std::max(farthest, glm::distance(rider.GetWorldPose().position, duel.race.Bike(0).GetPosition()));
    }
    EXPECT_LT(farthest, 45);
    EXPECT_TRUE(duel.m_hasFallen[1]);
    duel.RideUntilPeace();
    duel.ExpectPeace("torn apart");
}

TEST(AbilityTest, WhoIsLeaptAtLeapsAtNobodyElse) {
    Duel duel("TAMIRE", "KORINNA", true);
    duel.Meet();
    ASSERT_TRUE(duel.Start(2));
    duel.Ride(18, 2, 8);
    if (duel.race.Hub(1).m_targetedVehicleForLocking) duel.race.Hub(1).BreakLocking();
    duel.race.Hub(1).SetTargetVehicle(duel.race.Bike(2));
    duel.Rider(1).FillAbilityHypeByPercentage(2, 100);
    ASSERT_TRUE(duel.Rider(1).StartAbility(2));
    for (int i = 0; i < 60; ++i) {
        duel.Ride(1, 2, 8);
        ASSERT_FALSE(duel.Rider(1).GetRig().IsOn(duel.Rider(2).GetRig())) << i;
    }
    duel.RideUntilPeace(2, 8);
    EXPECT_TRUE(duel.m_hasFallen[1]);
    duel.ExpectPeace("leapt");
}

TEST(AbilityTest, WhoIsKnockedOutWhileHeHoldsSomebodyCountsAsKnockedOut) {
    Duel duel("MORTVALE", "KORINNA");
    duel.race.m_race->m_sceneData->sceneDataParameter.healthRegainPercentAfterKnockingOpponent = 20;
    duel.Meet();
    ASSERT_TRUE(duel.Start(0));
    for (int i = 0; i < 150 && duel.Rider(1).GetCharState() != InAttack; ++i) duel.Ride(1);
    RPGStats punch;
    punch.dealerPlayer = &duel.Rider(1);
    punch.damageGivenByDealer = 1e6f;
    duel.Rider(0).TakePunch(punch);
    EXPECT_EQ(duel.Rider(1).GetCharState(), Ragdoll);
    EXPECT_EQ(duel.race.Hub(0).m_vehicleHealth->m_health, 0);
    EXPECT_EQ(duel.race.Hub(1).m_totalKnocOuts, 1);
}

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
    duel.Ride(10);
    GameEventManager::Instance().PlayerFinishedRace.Raise();
    bool hasCheered = false;
    for (int i = 0; i < 600 && !hasCheered; ++i) {
        duel.Ride(1);
        const FightMove* move = duel.Rider(0).GetRig().GetMove();
        hasCheered = move && move->name == "takeABow";
    }
    EXPECT_TRUE(hasCheered);
    EXPECT_TRUE(duel.m_hasFallen[1]) << "the move came to its end";
}

// Whatever interrupts a move, and when: both must race on.
TEST(AbilityTest, NothingInTheMiddleLeavesARiderOrABikeBehind) {
    Duel duel("NALE_OSTRAVIN", "DAGO_KRELLIS");
    for (int i = 0; i < 3; ++i)
        for (const int moment : {20, 50, 75, 100})
            for (const char* event : {"attacker out", "victim out", "attacker reset", "victim reset", "lock broken"}) {
                const std::string text = event;
                for (const std::size_t bike : {0, 1}) duel.race.Hub(bike).m_vehicleHealth->m_health = 500;
                duel.Meet();
                ASSERT_TRUE(duel.Start(i));
                duel.Ride(moment);
                const std::size_t who = text.starts_with("victim") ? 1 : 0;
                if (text.ends_with("out")) {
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
    EXPECT_FALSE(opponent.StartAbility(0));
    test.disableAIAttack = false;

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
    for (int i = 0; i < 5; ++i) EXPECT_EQ(choose(), Mid_Range);
    test.performSpecificAbilityType = false;
    test.avoidAbilityType = Melee;
    for (int i = 0; i < 5; ++i) EXPECT_NE(choose(), Melee);
    test.performSpecificAbilityNumber = true;
    test.specificAbilityNum = 0; // outranks the kind
    EXPECT_EQ(choose(), Melee);
    test.specificAbilityNum = 3; // there is none
    EXPECT_NE(choose(), Melee);

    duel.RideUntilPeace();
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
    duel.Ride(30);
    EXPECT_TRUE(test.mActionStarted);
    EXPECT_GT(test.mActionStartTime, start);
}

TEST(AbilityTest, VictimsHangWhereTheOffsetForTheirSizeSays) {
    const auto hold = [](float up) {
        Duel duel("MORTVALE", "TAMIRE");
        Character& victim = duel.Rider(1);
        duel.Rider(0).abilities[0]->offsetValues = {{CharacterSize::Large, {0, 9, 0}},
                                                    {victim.characterSize, {0, up, 0}}};
        EXPECT_TRUE(duel.Start(0));
        for (int i = 0; i < 200 && victim.GetCharState() != InAttack; ++i) duel.Ride(1);
        duel.Ride(25);
        EXPECT_EQ(victim.GetObject().GetParent(), &duel.Rider(0).GetObject());
        return victim.GetObject().m_local.position.y;
    };
    EXPECT_NEAR(hold(0.4f) - hold(0), 0.4f, 0.01f);
}

} // namespace
