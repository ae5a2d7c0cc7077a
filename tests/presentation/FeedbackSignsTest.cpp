// Signs over the race tell what has happened, and disappear by themselves.
#include "engine/core/Template.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderers.h"
#include "engine/physics/Body.h"
#include "engine/text/Localisation.h"
#include "game/combat/BaseAttack.h"
#include "game/combat/Character.h"
#include "game/combat/RPGStats.h"
#include "game/combat/VehicleHealth.h"
#include "game/presentation/feedback/PlayerFeedbackVFX.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/VehicleUpdater.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class FeedbackSignsTest : public testing::Test, protected RaceWorld {
protected:
    FeedbackSignsTest() : RaceWorld(2) {
        SetTemplateFolder(GameFolder() + "assets/templates");
        RaceWorld::SetUp();
    }
    void Begin(RACE_MODE mode, int laps = 3) {
        if (m_feedback) m_world.Destroy(&m_feedback->GetObject());
        m_race->m_sceneData->raceMode = mode;
        m_race->m_totalLapCount = laps;
        m_feedback = m_world.Instantiate(FindTemplate("Race/Feedback"))->Get<PlayerFeedbackVFX>();
        Step(1);
    }
    VehicleHealth& Health() { return *Hub().m_vehicleHealth; }
    Vask_Combat::Character& Rider() { return *Bike().m_playerCharacter; }
    // Returns the text of a visible sign and hides it.
    static std::string Take(const Ref<Label>& label) {
        if (!label->GetObject().IsActive()) return "";
        label->GetObject().GetParent()->SetActive(false);
        return label->m_text;
    }
    Ref<PlayerFeedbackVFX> m_feedback;
};

TEST_F(FeedbackSignsTest, HealthShowsWhatCountsInItsMode) {
    struct Case {
        RACE_MODE mode;
        float from, to;
        const char *gain, *loss;
    };
    for (const Case& test :
         {Case{RACE_MODE::eLAST_MAN_STANDING, 0.5f, 0.45f, "", ""},
          Case{RACE_MODE::eLAST_MAN_STANDING, 0.5f, 0.35f, "", "-15"},
          Case{RACE_MODE::eRACING_BRAWL, 0.5f, 0.45f, "", "-5"}, Case{RACE_MODE::eRACING_BRAWL, 0.2f, 0.45f, "+25", ""},
          Case{RACE_MODE::eRACING_BRAWL, 0.2f, 0.2f, "", ""}, Case{RACE_MODE::eRACING_BRAWL, 0.5f, 0.495f, "", ""},
          Case{RACE_MODE::eRAPTURE_RAMPAGE, 0.5f, 0.1f, "", ""},
          Case{RACE_MODE::eRAPTURE_RAMPAGE, 0.1f, 0.5f, "+40", ""}, Case{RACE_MODE::eVAULT_RUN, 0.5f, 0.1f, "", ""}}) {
        Begin(test.mode);
        Health().ActionHealthChangeNormalized.Raise(test.from);
        Take(m_feedback->m_playerGainFeedbackText);
        Take(m_feedback->m_playerLooseFeedbackText);
        Health().ActionHealthChangeNormalized.Raise(test.to);
        EXPECT_EQ(Take(m_feedback->m_playerGainFeedbackText), test.gain) << ToName(test.mode) << " " << test.to;
        EXPECT_EQ(Take(m_feedback->m_playerLooseFeedbackText), test.loss) << ToName(test.mode) << " " << test.to;
        EXPECT_EQ(m_feedback->m_criticalHealthNotification->IsActive(),
                  test.to < 0.3f && test.mode != RACE_MODE::eVAULT_RUN);
    }
}

TEST_F(FeedbackSignsTest, LapsAreCalledOutBeforeTheyBegin) {
    struct Case {
        RACE_MODE mode;
        int done;
        const char* text;
    };
    for (const Case& test : {Case{RACE_MODE::eRACING_BRAWL, 1, "LAP 2"}, Case{RACE_MODE::eRACING_BRAWL, 2, "FINAL LAP"},
                             Case{RACE_MODE::eRACING_BRAWL, 3, ""}, Case{RACE_MODE::eVAULT_RUN, 1, ""}}) {
        Begin(test.mode);
        Bike().VEHICLE_EVENT_MANAGER->OnLapCompleted(test.done);
        EXPECT_EQ(Take(m_feedback->m_LapText), test.text) << test.done;
    }
}

TEST_F(FeedbackSignsTest, BlowsThatLandTogetherAreToldSideBySide) {
    Begin(RACE_MODE::eRACING_BRAWL);
    Object& eye = m_world.NewObject("Eye");
    eye.Add<Camera>();
    RPGStats dealt, taken;
    dealt.dealerPlayer = taken.recieverPlayer = &Rider();
    dealt.recieverPlayer = taken.dealerPlayer = Bike(1).m_playerCharacter;
    dealt.finalHealthDamage = 14;
    dealt.isCriticalHit = taken.isCriticalHit = true;
    for (const Vec3 opponent : {Vec3(-0.8f, 0, 0.5f), Vec3(0.8f, 0, 2), Vec3(-1, 0, 4), Vec3(1.5f, 0, 6)}) {
        const Pose place = Bike().GetPose();
        eye.SetWorldPose({place.ToWorld({0, 2, -5}), place.rotation});
        Hub(1).m_vehicleRigidbody->Place(place.ToWorld(opponent), place.rotation);
        Step(1);
        Hub().m_targetedVehicleForLocking = &Bike(1);
        Health().ActionHealthChangeNormalized.Raise(1);
        Health().ActionHealthChangeNormalized.Raise(0.8f);
        Rider().DealerStatsUpdate.Raise(dealt);
        Rider().RecieverStatsUpdate.Raise(taken);
        Step(15); // until their animation has ended
        std::vector<Box> words;
        for (const char* sign : {"Damage", "Loss", "CriticalTaken", "CriticalDealt"}) {
            const Object& shown = *m_feedback->GetObject().Find(sign);
            ASSERT_TRUE(shown.IsActive()) << sign;
            const Vec2 middle = shown.Get<Rect>()->GetWorldBox().Centre(),
                       half = shown.GetChild(0).Get<Label>()->Measure() * 0.49f;
            words.push_back({middle - half, middle + half});
        }
        for (std::size_t i = 0; i < words.size(); ++i)
            for (std::size_t j = 0; j < i; ++j)
                EXPECT_FALSE(words[i].low.x < words[j].high.x && words[j].low.x < words[i].high.x &&
                             words[i].low.y < words[j].high.y && words[j].low.y < words[i].high.y)
                    << i << " covers " << j << " with an opponent " << opponent.z << " metres ahead";
        Step(100);
    }
}

TEST_F(FeedbackSignsTest, WordsOfRidersAboveTheViewStandBelowTheClock) {
    Begin(RACE_MODE::eRACING_BRAWL);
    Object& eye = m_world.NewObject("Eye");
    eye.Add<Camera>();
    const Pose place = Bike().GetPose();
    eye.SetWorldPose({place.ToWorld({0, 0.5f, -1.5f}), place.rotation}); // as close as in special moves
    Step(1);
    RPGStats dealt;
    dealt.dealerPlayer = &Rider();
    dealt.recieverPlayer = Bike(1).m_playerCharacter;
    dealt.isCriticalHit = true;
    Rider().DealerStatsUpdate.Raise(dealt);
    Step(15);
    constexpr float Clock = 126; // its lower edge, from the top
    EXPECT_LT(m_feedback->m_critHealthAIGo->GetObject().Get<Rect>()->GetWorldBox().high.y,
              m_feedback->GetObject().Get<Rect>()->GetWorldBox().high.y - Clock);
}

TEST_F(FeedbackSignsTest, AKnockOutSlowsTimeForAMoment) {
    Begin(RACE_MODE::eLAST_MAN_STANDING);
    Health().PlayerKnockOut.Raise();
    EXPECT_LT(m_world.m_timeScale, 0.5f);
    Step(60);
    EXPECT_EQ(m_world.m_timeScale, 1);
}

TEST_F(FeedbackSignsTest, TheTimeInTheAirEndsWithAReset) {
    Begin(RACE_MODE::eRACING_BRAWL);
    const auto isShown = [this] {
        Step(1);
        return m_feedback->m_InAirTimeText->GetObject().IsActive();
    };
    Bike().VEHICLE_EVENT_MANAGER->OnRampJumpStart();
    EXPECT_TRUE(isShown());
    Bike().VehicleReset.Raise();
    EXPECT_FALSE(isShown()) << "no landing follows";
}

TEST_F(FeedbackSignsTest, SignsLeaveByThemselves) {
    Begin(RACE_MODE::eLAST_MAN_STANDING);
    Vask_Combat::BaseAttack attack;
    attack.abilityName = "KEY_ABILITY_MORTVALE_RIB_CRACKER";
    Rider().OnAbilityExecuted.Raise(&attack);
    EXPECT_EQ(m_feedback->m_abilityNameText_2->m_text, "Fan Hug");
    Health().PlayerKnockOut.Raise();
    Health().ActionMoneyChange.Raise(350, 100);
    EXPECT_EQ(m_feedback->m_playerGainFeedbackText->m_text, "$ \n +250");
    RPGStats hit;
    hit.recieverPlayer = Bike(1).m_playerCharacter;
    hit.finalHealthDamage = 12.4f;
    Rider().DealerStatsUpdate.Raise(hit);
    EXPECT_EQ(m_feedback->m_OpponentNegativeFeedbackText->m_text, "-12");
    Rider().ReversalSuccessfull.Raise();
    const auto isShown = [](const Ref<Label>& label) { return label->GetObject().IsActive(); };
    const auto count = [&] {
        return isShown(m_feedback->m_abilityNameText_1) + isShown(m_feedback->m_playerGainFeedbackText) +
               isShown(m_feedback->m_OpponentNegativeFeedbackText) + m_feedback->m_KO->GetObject().IsActive() +
               m_feedback->successAbilityObject->IsActive();
    };
    EXPECT_EQ(count(), 5);
    Step(150);
    EXPECT_EQ(count(), 0);
    EXPECT_EQ(m_world.m_timeScale, 1);
}

TEST_F(FeedbackSignsTest, TheDrainsSignStaysAsLongAsTheDrain) {
    Begin(RACE_MODE::eRAPTURE_RAMPAGE);
    const auto drain = [](bool isOn) { GameEventManager::Instance().OnBleedingEventActive(isOn); };
    drain(true);
    Step(100);
    EXPECT_FALSE(m_feedback->m_healthDrainLogo->IsActive()); // though the screen still shows the text
    Step(100);
    EXPECT_TRUE(m_feedback->m_healthDrainLogo->IsActive());
    drain(false);
    EXPECT_FALSE(m_feedback->m_healthDrainLogo->IsActive());
    drain(true);
    drain(false);
    Step(200);
    EXPECT_FALSE(m_feedback->m_healthDrainLogo->IsActive());
}

TEST_F(FeedbackSignsTest, SignsEndWithThePlayersOwnRace) {
    Begin(RACE_MODE::eRAPTURE_RAMPAGE);
    const auto drain = [this] {
        GameEventManager::Instance().OnBleedingEventActive(true);
        Step(200);
    };
    Health().ActionHealthChangeNormalized.Raise(0.1f);
    drain();
    EXPECT_TRUE(m_feedback->m_criticalHealthNotification->IsActive());
    EXPECT_TRUE(m_feedback->m_healthDrainLogo->IsActive());
    m_race->m_allVehicleHelper->CompletedRaceVehicle(Bike()); // the other still rides
    EXPECT_FALSE(m_feedback->m_criticalHealthNotification->IsActive());
    drain();
    EXPECT_FALSE(m_feedback->m_healthDrainLogo->IsActive());
    Bike().VEHICLE_EVENT_MANAGER->RampJumpStart.Raise(); // it rides on behind the results
    Step(1);
    EXPECT_FALSE(m_feedback->m_InAirTimeText->GetObject().IsActive());
    Bike().sideWallCollisionEnterEvent.Raise({});
    Step(1);
    const Particles& sparks = FindNamed<Particles>(Bike().GetObject(), "WallSparks");
    EXPECT_TRUE(sparks.IsPlaying());
    GameEventManager::Instance().OnGameOver(); // before the wall is left
    Step(50);
    EXPECT_FALSE(sparks.IsPlaying());
}

TEST_F(FeedbackSignsTest, ShortDriftsAddUp) {
    Begin(RACE_MODE::eRACING_BRAWL);
    const auto drift = [this](int steps) {
        Bike().VEHICLE_EVENT_MANAGER->OnDriftStart();
        Step(steps);
        Hub().m_currentSpeed = 100;
        Bike().VEHICLE_EVENT_MANAGER->OnDriftEnd();
        return Take(m_feedback->mDriftTimeText);
    };
    Hub().m_currentSpeed = 100;
    EXPECT_EQ(drift(30), "");
    Hub().m_currentSpeed = 100;
    EXPECT_EQ(drift(40), "56.0"); // 1.4 s at 100
}

} // namespace
