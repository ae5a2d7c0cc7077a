// How riding looks: bikes lean into bends, and nothing hides the player from the camera.
#include "RaceWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderers.h"
#include "engine/physics/Wheel.h"
#include "game/combat/Character.h"
#include "game/combat/RPGStats.h"
#include "game/combat/body/RiderRig.h"
#include "game/presentation/cameras/ClearSight.h"
#include "game/presentation/feedback/BikePosture.h"
#include "game/tracks/TrackLine.h"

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

TEST(RidingLooksTest, BrakingLeavesRubberOnTheRoad) {
    RaceWorld race;
    race.Start();
    race.Bike().m_isAI = true;
    race.RideTo(RaceWorld::BehindRamp);
    race.Bike().m_isAI = false;
    const Trail& mark = *race.Bike().m_driveWheel[0]->GetObject().Find("Mark")->Get<Trail>();
    race.Step(5);
    EXPECT_EQ(mark.m_lifetime, 0);
    race.m_race->m_playerInputManager->BreakButtonPressed();
    race.Step(5);
    EXPECT_GT(mark.m_lifetime, 0);
}

TEST(RidingLooksTest, HandsTurnWithTheHandlebar) {
    RaceWorld race;
    race.Start();
    RiderRig& rider = race.Bike().m_playerCharacter->GetRig();
    ASSERT_TRUE(race.StepUntil([&] { return rider.IsResting(); }, 5)) << "he shakes his fist at the start";
    race.m_race->m_isPaused = true; // nothing else moves
    race.Step(20);                  // his hands are back
    Object& handlebar = *race.Bike().m_vehicleVisualObjects.m_handle;
    for (const char* hand : {"LeftHand", "RightHand"}) {
        const auto findGrip = [&](float degrees) {
            handlebar.m_local.rotation = AngleAxis(degrees, {0, 1, 0});
            race.Step(1);
            return handlebar.GetWorldPose().ToLocal(rider.GetBone(hand).GetWorldPose().position);
        };
        const Vec3 straight = findGrip(0);
        for (const float degrees : {-30.0f, 30.0f})
            EXPECT_LT(glm::distance(findGrip(degrees), straight), 0.03f) << hand;
    }
}

// A crate of two metres, at a place that counts from the player's bike.
MeshRenderer& AddCrate(RaceWorld& race, Vec3 place) {
    MeshBuilder box;
    box.Box({0, 1, 0}, {1, 1, 1});
    Object& object = race.m_world.NewObject("Crate", race.m_race->m_obstacleParentObject);
    object.SetWorldPose({race.Bike().GetPose().ToWorld(place), {1, 0, 0, 0}});
    auto& crate = object.Add<MeshRenderer>();
    crate.SetMesh(box.Build());
    return crate;
}

TEST(RidingLooksTest, WhatHidesThePlayerFades) {
    RaceWorld race;
    race.Start();
    Object& eye = race.m_world.NewObject("Eye");
    eye.Add<Camera>();
    eye.SetWorldPose({race.Bike().GetPose().ToWorld({0, 1.5f, -13}), {1, 0, 0, 0}});
    const MeshRenderer &before = AddCrate(race, {0.5f, 0, -6}), &beside = AddCrate(race, {6, 0, -6}),
                       &ahead = AddCrate(race, {0, 0, 5});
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

// Looks at a standing player, with an opponent at a given place.
void LookFromBehind(RaceWorld& race, float distance, Vec3 opponent) {
    race.Start();
    const Pose place = race.Bike(0).GetPose();
    race.Hub(1).m_vehicleRigidbody->Place(place.ToWorld(opponent), place.rotation);
    Object& eye = race.m_world.NewObject("Eye");
    eye.Add<Camera>();
    eye.SetWorldPose({place.ToWorld({0, 1.5f, -distance}), {1, 0, 0, 0}});
    race.m_world.NewObject("Sight").Add<ClearSight>();
    race.m_race->m_isPaused = true;
    race.m_race->m_raceTimer = 1;
}

TEST(RidingLooksTest, OpponentsBeforeThePlayerFadeUnlessTheyAreInAMoveWithHim) {
    RaceWorld race{2};
    LookFromBehind(race, 8, {0.3f, 0, -3});
    Vask_Combat::Character &player = *race.Bike(0).m_playerCharacter, &opponent = *race.Bike(1).m_playerCharacter;
    race.Step(30);
    EXPECT_LT(opponent.mCharacterRenderer->m_material.colour.a, 0.2f);
    player.abilityOpponent = &opponent;
    player.SetCharState(Vask_Combat::Character::CharacterState::Attack);
    race.Step(30);
    EXPECT_EQ(opponent.mCharacterRenderer->m_material.colour.a, 1);
}

TEST(RidingLooksTest, ThingsHideNeitherOfTwoInASpecialMove) {
    RaceWorld race{2};
    LookFromBehind(race, 8, {6, 0, 0});
    const MeshRenderer& crate = AddCrate(race, {4.5f, 0, -2.5f}); // before the opponent
    race.Step(30);
    EXPECT_EQ(crate.m_material.colour.a, 1);
    Vask_Combat::Character& player = *race.Bike(0).m_playerCharacter;
    player.abilityOpponent = race.Bike(1).m_playerCharacter;
    player.SetCharState(Vask_Combat::Character::CharacterState::Attack);
    race.Step(1);
    EXPECT_LT(crate.m_material.colour.a, 0.2f) << "at once: close shots are short";
}

TEST(RidingLooksTest, WhoeverThePlayerHitsIsSeenReeling) {
    RaceWorld race{2};
    LookFromBehind(race, 5, {1.3f, 0, -1.5f});
    Vask_Combat::Character& opponent = *race.Bike(1).m_playerCharacter;
    race.Step(30);
    EXPECT_LT(opponent.mCharacterRenderer->m_material.colour.a, 0.2f);
    RPGStats hit;
    hit.recieverPlayer = &opponent;
    race.Bike(0).m_playerCharacter->DealerStatsUpdate.Raise(hit);
    race.Step(30);
    EXPECT_EQ(opponent.mCharacterRenderer->m_material.colour.a, 1);
    race.Step(60);
    EXPECT_LT(opponent.mCharacterRenderer->m_material.colour.a, 0.2f) << "then the road counts again";
}

TEST(RidingLooksTest, TheOwnWreckHidesNothingRightBeforeTheCamera) {
    RaceWorld race;
    race.Start();
    const auto& bike = FindNamed<FigureRenderer>(race.Bike().GetObject(), "BikeModel");
    Object& eye = race.m_world.NewObject("Eye");
    eye.Add<Camera>();
    race.m_world.NewObject("Sight").Add<ClearSight>();
    race.m_race->m_isPaused = true;
    const auto look = [&](bool isWreck, float distance) {
        race.Bike().mData._IsCrashed = isWreck;
        eye.SetWorldPose({race.Bike().GetPose().ToWorld({0, 0.5f, -distance}), {1, 0, 0, 0}});
        race.Step(2);
        return bike.m_material.colour.a;
    };
    EXPECT_EQ(look(true, 1.5f), 0);
    EXPECT_EQ(look(true, 6), 1) << "the camera shows where it slides";
    EXPECT_EQ(look(false, 1.5f), 1) << "he rides it";
}

constexpr float LandCell = 10; // metres; smaller triangles are not land
// Whether a triangle of the land hangs over the road there, seen from above.
bool IsCovered(Vec3 road, Vec3 a, Vec3 b, Vec3 c) {
    const auto side = [road](Vec3 from, Vec3 to) {
        return (to.x - from.x) * (road.z - from.z) - (to.z - from.z) * (road.x - from.x);
    };
    if (glm::distance(a, b) < LandCell || glm::distance(b, c) < LandCell) return false; // a ramp
    const float ab = side(a, b), bc = side(b, c), ca = side(c, a), all = ab + bc + ca;
    if (std::min({ab, bc, ca}) < 0 && std::max({ab, bc, ca}) > 0) return false;
    const float height = std::abs(all) < 1e-3f ? road.y : (a.y * bc + b.y * ca + c.y * ab) / all - road.y;
    return height > 0.2f && height < 5;
}

TEST(RidingLooksTest, TheSeaStaysOffTheRoad) {
    for (const std::string track : {"Desert1", "SprintLevel2_Night"}) {
        RaceWorld race(1, 1, track);
        const TrackLine& line = *EnvironmentManager::SharedInstance()->m_checkPointParent->m_line;
        std::vector<Vec3> places;
        for (float along = 0; along < line.GetLength(); along += 9)
            for (const float part : {-0.95f, -0.5f, 0.5f, 0.95f})
                places.push_back(line.At(along, part * line.GetRoad(along)));
        int covered = 0;
        const Object& model = *EnvironmentManager::SharedInstance()->m_enviornmentObjects.front();
        for (std::size_t i = 0; i < model.GetChildCount(); ++i) {
            const auto* part = model.GetChild(i).Get<MeshRenderer>();
            if (!part || part->GetMesh()->surface != "ground") continue;
            const Mesh& mesh = *part->GetMesh();
            const auto corner = [&mesh](std::size_t k) { return mesh.vertices[mesh.indices[k]].position; };
            std::vector<Vec3> near;
            std::ranges::copy_if(places, std::back_inserter(near), [&mesh](Vec3 place) {
                return place.x > mesh.low.x && place.x < mesh.high.x && place.z > mesh.low.z && place.z < mesh.high.z;
            });
            for (std::size_t k = 0; k + 2 < mesh.indices.size(); k += 3)
                for (const Vec3 place : near) covered += IsCovered(place, corner(k), corner(k + 1), corner(k + 2));
        }
        EXPECT_EQ(covered, 0) << track;
    }
}

} // namespace
