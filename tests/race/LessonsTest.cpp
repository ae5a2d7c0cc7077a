// The tutorial race from its countdown to its end, with the whole game around it.
#include "game/backend/BackendDataManager.h"
#include "game/combat/Character.h"
#include "game/combat/HypeController.h"
#include "game/combat/body/RiderRig.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/presentation/hud/UiGameplay.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/lessons/AllVehicleFTUEController.h"
#include "game/race/lessons/VehicleFTUE_Lesson.h"
#include "game/records/RaceMode.h"
#include "game/tutorial/FTUEManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleInputManager.h"
#include "game/vehicles/VehicleUpdater.h"
#include "tests/shell/GameTest.h"

#include "engine/physics/Body.h"

#include <glm/geometric.hpp>

using namespace engine;
using enum VEHICLE_FTUE_STATES;

namespace {

constexpr std::array Keys{"", "D", "1", "Space", "K", "2"}; // the key that each lesson asks for
constexpr double MostSeconds = 180;                         // the longest time that any rider may take

class LessonsTest : public GameTest {
protected:
    LessonsTest() {
        FTUEManager::m_audience = FTUEManager::Audience::Everybody;
        FTUEManager::m_firstStage = 1;
    }
    ~LessonsTest() override {
        FTUEManager::m_audience = FTUEManager::Audience::Nobody;
        FTUEManager::m_firstStage = 0;
        Input::Get().ReleaseAll();
        Input::Get().EndFrame();
    }

    static bool IsRacing() {
        const AllVehicleManager* race = AllVehicleManager::SharedInstance();
        return race && race->m_gamePlayState == GAMEPLAYSTATE::eRACE;
    }
    static AllVehicleManager& GetRace() { return *AllVehicleManager::SharedInstance(); }
    static bool IsOver() { return GetRace().IS_GAME_OVER; }
    static Vehicle& GetRacer(std::size_t index) { return *GetRace().m_allVehicles.at(index); }
    static float GetLead() { return GetRacer(0).GetPose().ToLocal(GetRacer(1).GetPosition()).z; } // of the opponent
    static bool HasFallen() {
        return GetRacer(1).m_playerCharacter->GetCharState() == Vask_Combat::Character::CharacterState::Ragdoll;
    }
    static VEHICLE_FTUE_STATES GetAsked() {
        const VehicleFTUE_Lesson* lesson = GetRace().m_allVehicleFTUEController->GetAskingLesson();
        return lesson ? lesson->GetState() : eNONE;
    }
    void StartAnew() { // also when a race was ridden before
        if (AllVehicleManager::SharedInstance()) FTUEManager::Instance->GotoInGame();
        else Launch();
        ASSERT_TRUE(RunUntil([] { return IsRacing() && !IsOver(); }));
    }
    bool RunUntilAsked(VEHICLE_FTUE_STATES lesson, double gameSeconds) {
        const double end = m_world.m_time + gameSeconds;
        RunUntil([&] { return GetAsked() == lesson || m_world.m_time > end; });
        return GetAsked() == lesson;
    }
    void Hit(const char* key, double seconds = 0.1) {
        Input::Get().KeyChanged(key, true);
        Run(seconds);
        Input::Get().KeyChanged(key, false);
    }
    bool HappensWithin(double gameSeconds, bool (*condition)()) {
        const double end = m_world.m_time + gameSeconds;
        RunUntil([&] { return condition() || m_world.m_time > end; });
        return condition();
    }
};

// Presses only what the lessons ask for: the bike steers itself, and the opponent comes to the player.
TEST_F(LessonsTest, EveryAnswerBringsWhatItIsFor) {
    StartAnew();
    EXPECT_FALSE(GetRacer(1).GetObject().IsActive());

    Input::Get().KeyChanged("A", true);
    Run(0.3);
    EXPECT_LT(GetRace().m_playerInputManager->m_finalHorizonatlValue, 0) << "whoever tries can steer from the start on";
    Input::Get().KeyChanged("A", false);
    ASSERT_TRUE(RunUntilAsked(eTURN, 15));
    Run(5);
    EXPECT_EQ(GetRace().m_gamePlayState, GAMEPLAYSTATE::ePAUSE) << "it waits for the player";
    Hit("K");
    EXPECT_EQ(GetAsked(), eTURN) << "another key is no answer";
    Hit("D", 0.5);

    ASSERT_TRUE(RunUntilAsked(eABILITY_1, 15));
    const Object& move = FindNamed(UiGameplay::instance->GetObject(), "Ability1");
    EXPECT_FALSE(move.Find("Filled")->IsActive()) << "sparks would lead away from the lesson";
    Hit("1");
    EXPECT_FALSE(move.Find("Pressed")->IsActive());
    EXPECT_TRUE(HappensWithin(2.5, &HasFallen));
    ASSERT_TRUE(RunUntilAsked(eBOOST, 15));
    EXPECT_GT(GetLead(), 20);
    Hit("Space");
    EXPECT_TRUE(HappensWithin(3, [] { return GetLead() < 0; }));
    ASSERT_TRUE(RunUntilAsked(eKICK, 15));
    Object& kick = FindNamed(UiGameplay::instance->GetObject(), "Kick");
    const Group& key = FindNamed<Group>(kick, "Key");
    EXPECT_EQ(key.m_alpha, 1);
    constexpr int Finger = 1;
    Input::Get().TouchBegan(Finger, kick.Get<Rect>()->GetWorldBox().Centre());
    Run(0.1);
    Input::Get().TouchEnded(Finger, kick.Get<Rect>()->GetWorldBox().Centre());
    Run(0.1);
    EXPECT_EQ(key.m_alpha, 0) << "who uses fingers needs no keys";
    EXPECT_TRUE(HappensWithin(1, &HasFallen));
    ASSERT_TRUE(RunUntilAsked(eABILITY_2, 20));
    const Vask_Combat::Character& rider = *GetRacer(0).m_playerCharacter;
    EXPECT_EQ(rider.m_hypeManager->GetAbilityFillAmount(*rider.abilities[0]), 0) << "the lesson is about the other";
    Hit("2");
    EXPECT_TRUE(HappensWithin(3, &HasFallen));

    EXPECT_TRUE(HappensWithin(6, &IsOver));
    EXPECT_LT(GetRace().m_raceTimer, 65);
    EXPECT_EQ(GetRacer(0).VEHICLE_UPDATER->m_finalPosRank, 1);
    EXPECT_EQ(BackendDataManager::instance->playerProfileData.data.ftue_stage, 2);
}

// One that landed only then would fill the other move's meter.
TEST_F(LessonsTest, NoPunchIsOnItsWayWhenASpecialMoveIsAskedFor) {
    StartAnew();
    ASSERT_TRUE(RunUntilAsked(eTURN, 15));
    Hit("D");
    Vask_Combat::Character& rider = *GetRacer(0).m_playerCharacter;
    ASSERT_TRUE(RunUntil([&] { return rider.IsFistOut(); }));
    rider.SetAnimationSpeed(0.02f); // until the meter is full
    ASSERT_TRUE(RunUntilAsked(eABILITY_1, 30));
    EXPECT_FALSE(rider.IsFistOut());
}

TEST_F(LessonsTest, WhoeverAnswersAtOnceKeepsHisSpeed) {
    StartAnew();
    const auto getSpeed = [] { return glm::length(GetRacer(0).VEHICLE_UPDATER->m_vehicleRigidbody->GetVelocity()); };
    ASSERT_TRUE(RunUntilAsked(eTURN, 15));
    const float speed = getSpeed();
    Hit("D");
    EXPECT_EQ(GetAsked(), eNONE);
    EXPECT_NEAR(getSpeed(), speed, 2);
}

TEST_F(LessonsTest, ASideHeldSinceAQuestionSteersOnceItIsAnswered) {
    StartAnew();
    for (const auto lesson : {eTURN, eABILITY_1}) {
        ASSERT_TRUE(RunUntilAsked(lesson, 15));
        Hit(Keys.at(static_cast<std::size_t>(lesson)));
    }
    ASSERT_TRUE(RunUntilAsked(eBOOST, 15));
    Input::Get().KeyChanged("A", true);
    Run(0.3);
    Hit("Space");
    Run(0.3);
    EXPECT_LT(GetRace().m_playerInputManager->m_finalHorizonatlValue, 0);
}

// The opponent must not need a player who rides straight, nor the picture show the player's own fist.
TEST_F(LessonsTest, WhoeverWeavesSoonSeesTheOpponentWindUp) {
    using State = Vask_Combat::Character::CharacterState;
    StartAnew();
    bool isLeft = false;
    const auto weaveUntil = [&](auto condition) {
        const double end = m_world.m_time + MostSeconds;
        while (!condition() && m_world.m_time < end) {
            if (GetAsked() != eNONE) Hit(Keys.at(static_cast<std::size_t>(GetAsked())));
            else Hit((isLeft = !isLeft) ? "A" : "D", 0.4);
            Run(0.2);
        }
        return condition();
    };
    ASSERT_TRUE(weaveUntil([] { return GetRace().m_allVehicleFTUEController->CURRENT_FTUE_STATE() == eKICK; }));
    const float start = GetRace().m_raceTimer;
    ASSERT_TRUE(weaveUntil([] { return GetAsked() == eKICK; }));
    EXPECT_LT(GetRace().m_raceTimer - start, 20);
    EXPECT_TRUE(GetRacer(0).m_playerCharacter->GetRig().IsResting());
    EXPECT_EQ(GetRacer(1).m_playerCharacter->GetCharState(), State::MidRangeAttack);
    const float gap = std::abs(GetRacer(0).GetPose().ToLocal(GetRacer(1).GetPosition()).x);
    // The player may have pressed him against a wall.
    const bool isAtWall = GetRacer(1).VEHICLE_UPDATER->m_isSideWallCollisionEffectActive;
    EXPECT_TRUE(gap < 1.3f && (gap > 0.7f || isAtWall)) << "not beside him: " << gap;
}

TEST_F(LessonsTest, WhoeverHasFallenIsAskedToBoostOnceHeRidesOn) {
    StartAnew();
    for (const auto lesson : {eTURN, eABILITY_1}) {
        ASSERT_TRUE(RunUntilAsked(lesson, 15));
        Hit(Keys.at(static_cast<std::size_t>(lesson)));
    }
    ASSERT_TRUE(RunUntil([] { return GetRace().m_allVehicleFTUEController->CURRENT_FTUE_STATE() == eBOOST; }));
    Run(1);
    GetRacer(0).m_playerCharacter->EnableRagdollForCrash();
    ASSERT_TRUE(RunUntilAsked(eBOOST, 30));
    Hit("Space");
    EXPECT_TRUE(HappensWithin(1, [] { return GetRacer(0).VEHICLE_UPDATER->m_isBoostActive; }));
}

// Random key presses must lead through the lessons as well.
TEST_F(LessonsTest, AnythingAtRandomGetsThrough) {
    for (int ride = 0; ride < 3; ++ride) {
        SCOPED_TRACE(ride);
        StartAnew();
        const double end = m_world.m_time + MostSeconds;
        while (!IsOver() && m_world.m_time < end) {
            constexpr std::array all{"A", "D", "Left", "Right", "S", "Space", "J", "K", "1", "2", "3", "R", "Escape"};
            Hit(all[static_cast<std::size_t>(Random::Range(0, static_cast<int>(all.size())))],
                Random::Range(0.05f, 0.9f));
            Run(Random::Range(0.02f, 0.3f));
        }
        EXPECT_TRUE(IsOver());
    }
}

TEST_F(LessonsTest, WhoeverNeverLetsGoOfAButtonIsLedBackToTheRoad) {
    StartAnew();
    const double end = m_world.m_time + MostSeconds;
    while (!IsOver() && m_world.m_time < end) {
        if (GetAsked() == eTURN) Input::Get().KeyChanged("A", true);
        else if (GetAsked() != eNONE) Hit(Keys.at(static_cast<std::size_t>(GetAsked())));
        Run(0.1);
    }
    EXPECT_TRUE(IsOver());
}

// League trials have the usual buttons, but no lessons.
TEST_F(LessonsTest, ATrialWithoutExplanationsEndsWithItsLapAtTheLatest) {
    StartAnew();
    FTUEManager::Instance->m_isInGameFTUEEnable = false;
    GamePlayDataManager::Instance().m_selectedRaceMode = RACE_MODE::eFTUE_2;
    SceneController::Instance->LoadScene(eScenes::CommonIngameScene, eScreens::GamePlayScreen);
    ASSERT_TRUE(RunUntil([] { return IsRacing() && GetRace().m_sceneData->raceMode == RACE_MODE::eFTUE_2; }));
    const VehicleUpdater& player = *GetRacer(0).VEHICLE_UPDATER;
    int shown = 0;
    EXPECT_TRUE(RunUntil([&] { return IsOver() || (shown = player.m_currentPosRank, false); }));
    EXPECT_LE(player.m_currentLapCount, 1);
    EXPECT_EQ(player.m_finalPosRank, shown);
}

} // namespace
