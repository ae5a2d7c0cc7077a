// The race's short effects: where they play, and how their objects are reused.
#include "engine/core/Template.h"
#include "game/presentation/effects/EffectLook.h"
#include "game/presentation/effects/EnvironmentVfxInfo.h"
#include "game/presentation/effects/VFXManager.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class EffectsTest : public testing::Test {
protected:
    EffectsTest() {
        // A static local is initialized once, so the effects are defined a single time for all
        // tests of this fixture.
        static const bool isDefined = (DefineEffects(), true);
        (void)isDefined;
        WireWorld(m_world);
        m_manager = &m_world.NewObject("Effects").Add<VFXManager>();
        m_manager->m_vfxDockInfo = &m_manager->GetObject().Add<VFXDock>();
        // The unknown name comes first to show that it is passed over and the list after it still
        // loads.
        m_manager->PopulateVfxList({"there is none", "Race"});
        m_place = &m_world.NewObject("Place");
        m_place->m_local = {{3, 2, 1}};
    }
    void Wait(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f) {
            m_world.Frame(0.05);
            m_world.EndFrame();
        }
    }
    // The effects that play now.
    std::vector<VFXObject*> Playing() {
        std::vector<VFXObject*> playing;
        for (const Object* parent : {&m_manager->GetObject(), m_place.Get()})
            for (std::size_t i = 0; parent && i < parent->GetChildCount(); ++i)
                if (auto* effect = parent->GetChild(i).Get<VFXObject>(); effect && !effect->IsAvailable())
                    playing.push_back(effect);
        return playing;
    }
    World m_world;
    Ref<VFXManager> m_manager;
    Ref<Object> m_place;
};

TEST_F(EffectsTest, EachEffectOfTheRacePlaysAndRestsAgain) {
    int count = 0;
    for (const auto& [name, value] : NamesOf<eVFXName>()) {
        const auto effect = static_cast<eVFXName>(value);
        // Names without a template are passed over; the count at the end makes sure that enough
        // were really played.
        if (!m_manager->GetVFX(effect)) continue;
        m_manager->PlayVFX(effect, m_place);
        EXPECT_EQ(Playing().size(), 1u) << name;
        // 25 seconds have to outlast even the longest effect.
        Wait(25);
        EXPECT_TRUE(Playing().empty()) << name;
        ++count;
    }
    EXPECT_GT(count, 5);
    m_manager->PlayVFX(eVFXName::VFX_Envo_TBD_1, m_place); // has no template
    // The cast gives the null a type, as PlayVFX also takes docks. Without a place nothing may
    // play.
    m_manager->PlayVFX(eVFXName::VFX_Character_Punch, static_cast<Object*>(nullptr));
    EXPECT_TRUE(Playing().empty());
}

TEST_F(EffectsTest, BusyOnesAreJoinedAndRestingOnesUsedAgain) {
    const auto punch = [this] { m_manager->PlayVFX(eVFXName::VFX_Character_Punch, m_place); };
    punch();
    Wait(0.1f);
    // The first is still busy after 0.1 seconds, so a second object is made. Two seconds later
    // both rest, and two more punches find them without enlarging the pool.
    punch();
    EXPECT_EQ(m_manager->GetPoolSize(), 2u);
    Wait(2);
    punch();
    punch();
    EXPECT_EQ(m_manager->GetPoolSize(), 2u);
    m_world.Destroy(m_place); // and both with it
    m_place = &m_world.NewObject("Next");
    Wait(0.1f);
    punch();
    // The two destroyed objects must have left the pool: with them still counted it would be 3.
    EXPECT_EQ(m_manager->GetPoolSize(), 1u);
    EXPECT_EQ(Playing().size(), 1u);
}

TEST_F(EffectsTest, PlacesFollowTheirRules) {
    struct Case {
        const char* what;
        eVFXName name;
        VFXPlay how;
        // Only the sticky effect follows the start point, from x = 3 to 13. The offset of 1 gives
        // x = 4, and mirrored it gives 3 - 1 = 2.
        Vec3 at, after; // once the start point has moved by 10 to the right
    };
    for (const Case& test :
         {Case{"stays", eVFXName::VFX_RaceEndFX, {}, {3, 2, 1}, {3, 2, 1}},
          Case{"sticks", eVFXName::VFX_RaceEndFX, {.isSticky = true}, {3, 2, 1}, {13, 2, 1}},
          Case{"beside", eVFXName::VFX_RaceEndFX, {.positionOffset = {1, 0, 0}}, {4, 2, 1}, {4, 2, 1}},
          Case{
              "mirrored", eVFXName::VFX_RaceEndFX, {.mirror = 1, .positionOffset = {1, 0, 0}}, {2, 2, 1}, {2, 2, 1}}}) {
        // Each case moves the place by 10, so the next has to begin from the same point again.
        m_place->m_local.position = {3, 2, 1};
        m_manager->PlayVFX(test.name, m_place, test.how);
        ASSERT_EQ(Playing().size(), 1u) << test.what;
        const Object& effect = Playing()[0]->GetObject();
        EXPECT_LT(glm::distance(effect.GetWorldPose().position, test.at), 0.001f) << test.what;
        m_place->m_local.position.x += 10;
        EXPECT_LT(glm::distance(effect.GetWorldPose().position, test.after), 0.001f) << test.what;
        m_manager->StopAllActiveVFXOfType(test.name);
        EXPECT_TRUE(Playing().empty());
    }
}

TEST_F(EffectsTest, ACommandEndsWhatPlaysUntilThen) {
    // PlayVFX returns a command here that ends the effect, or an empty one if nothing was started.
    const auto play = [this] { return m_manager->PlayVFX(eVFXName::VFX_Character_Punch, m_place, true, true); };
    const auto kill = play();
    ASSERT_TRUE(kill);
    EXPECT_FALSE(play()); // only one at a time in the same place
    // The other punches are at rest after two seconds; this one must still play after three, until
    // its command is called.
    Wait(3);
    EXPECT_EQ(Playing().size(), 1u);
    kill();
    EXPECT_TRUE(Playing().empty());
    // Once ended, the effect no longer blocks its place.
    EXPECT_TRUE(play());
    EXPECT_FALSE(m_manager->PlayVFX(eVFXName::VFX_Envo_TBD_1, m_place, true, true));
    // An effect without a template must leave no entry behind that would block the place later.
    EXPECT_FALSE(m_manager->ContainsObject(eVFXName::VFX_Envo_TBD_1, m_place));
}

TEST(TrackEffectsTest, FireworksRiseOnBothSidesOfTheFinish) {
    RaceWorld race;
    DefineEffects();
    VFXManager& manager = race.m_world.NewObject("Effects").Add<VFXManager>();
    manager.m_vfxDockInfo = &manager.GetObject().Add<VFXDock>();
    auto* track = race.m_world.FindFirst<EnvironmentVfxInfo>();
    ASSERT_TRUE(track);
    track->OnStart(); // again, as the race's scene is loaded before the track
    manager.PlayVFX(eVFXName::VFX_RaceEndFX, eVFXDocks::VFX_Dock_RaceEnd);
    // One object for each side of the finish.
    EXPECT_EQ(manager.GetPoolSize(), 2u);
    manager.PlayVFX(eVFXName::VFX_RaceEndFX, eVFXDocks::Dock_2);
    // Nothing plays at this dock. The two fireworks are still busy, so another one would have
    // enlarged the pool.
    EXPECT_EQ(manager.GetPoolSize(), 2u);
}

} // namespace
