// What riding looks like: bikes lean into bends, and nothing stands between the camera and the player.
#include "RaceWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderers.h"
#include "game/combat/Character.h"
#include "game/combat/body/RiderRig.h"
#include "game/presentation/cameras/ClearSight.h"
#include "game/presentation/feedback/BikePosture.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(RidingLooksTest, BikesLeanThroughTheWholeBend) {
    RaceWorld race;
    race.Start();
    race.Bike().m_isAI = true;
    const BikePosture& bike = FindNamed<BikePosture>(race.Bike().GetObject(), "Posture");
    int steps = 0, outward = 0;
    float most = 0;
    for (int i = 0; i < 50 * 25; ++i) {
        race.Step(1);
        const float turn = race.Hub().m_vehicleRigidbody->GetSpin().y; // radians a second, to the right
        most = std::max(most, std::abs(bike.GetLean()));
        if (std::abs(turn) < 0.35f || race.Hub().m_isInAir) continue;
        ++steps;
        outward += turn * bike.GetLean() < 0;
    }
    ASSERT_GT(steps, 100);
    EXPECT_LT(outward, steps / 5) << "it takes a moment to tip over";
    EXPECT_GT(most, 20);
    EXPECT_LT(most, 50);
}

TEST(RidingLooksTest, WhatHidesThePlayerFades) {
    RaceWorld race;
    race.Start();
    const auto add = [&race](Vec3 place) -> const MeshRenderer& {
        MeshBuilder box;
        box.Box({0, 1, 0}, {1, 1, 1});
        Object& object = race.m_world.NewObject("Crate", race.m_race->m_obstacleParentObject);
        object.SetWorldPose({race.Bike().GetPose().ToWorld(place), {1, 0, 0, 0}});
        auto& crate = object.Add<MeshRenderer>();
        crate.SetMesh(box.Build());
        return crate;
    };
    Object& eye = race.m_world.NewObject("Eye");
    eye.Add<Camera>();
    eye.SetWorldPose({race.Bike().GetPose().ToWorld({0, 1.5f, -13}), {1, 0, 0, 0}});
    const MeshRenderer &before = add({0.5f, 0, -6}), &beside = add({6, 0, -6}), &ahead = add({0, 0, 5});
    race.m_world.NewObject("Sight").Add<ClearSight>();
    race.m_race->m_isPaused = true; // the bike waits
    race.Step(30);
    EXPECT_LT(before.m_material.colour.a, 0.2f);
    EXPECT_EQ(beside.m_material.colour.a, 1);
    EXPECT_EQ(ahead.m_material.colour.a, 1);
    eye.SetWorldPose({race.Bike().GetPose().ToWorld({0, 1.5f, -3}), {1, 0, 0, 0}});
    race.Step(30);
    EXPECT_EQ(before.m_material.colour.a, 1) << "the camera has passed it";
}

TEST(RidingLooksTest, OpponentsBeforeThePlayerFadeUnlessTheyAreInAMoveWithHim) {
    RaceWorld race{2};
    race.Start();
    const Pose place = race.Bike(0).GetPose();
    race.Hub(1).m_vehicleRigidbody->Place(place.ToWorld({0.3f, 0, -3}), place.rotation);
    Object& eye = race.m_world.NewObject("Eye");
    eye.Add<Camera>();
    eye.SetWorldPose({place.ToWorld({0, 1.5f, -8}), {1, 0, 0, 0}});
    race.m_world.NewObject("Sight").Add<ClearSight>();
    race.m_race->m_isPaused = true;
    race.m_race->m_raceTimer = 1;
    Vask_Combat::Character &player = *race.Bike(0).m_playerCharacter, &opponent = *race.Bike(1).m_playerCharacter;
    race.Step(30);
    EXPECT_LT(opponent.mCharacterRenderer->m_material.colour.a, 0.2f);
    opponent.GetRig().Play("bodySide", &player.GetRig()); // a kick
    race.Step(30);
    EXPECT_EQ(opponent.mCharacterRenderer->m_material.colour.a, 1);
    opponent.GetRig().Rest();
    race.Step(30);
    EXPECT_LT(opponent.mCharacterRenderer->m_material.colour.a, 0.2f);
    player.abilityOpponent = &opponent;
    player.SetCharState(Vask_Combat::Character::CharacterState::Attack);
    race.Step(30);
    EXPECT_EQ(opponent.mCharacterRenderer->m_material.colour.a, 1);
}

} // namespace
