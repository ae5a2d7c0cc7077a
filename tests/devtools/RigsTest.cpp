// The components of game/devtools/rigs/.
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "game/devtools/rigs/HoverCar.h"
#include "game/devtools/rigs/PlaneTest.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(RigsTest, APlaneHasTwoSides) {
    World world;
    std::string log;
    // The lambda holds a reference to the local log, which is why the output is reset before the
    // test ends.
    SetLogOutput([&log](LogLevel, const std::string& text) { log += text + ";"; });
    Object& target = world.NewObject("Target");
    world.NewObject("Rig").Add<PlaneTest>().m_target = &target;
    // The target moves from one side of the rig to the other, with one frame and one expected line
    // for each place.
    for (const float z : {-1.0f, 1.0f}) {
        target.SetWorldPose({{0, 0, z}});
        world.Frame(0.02);
    }
    SetLogOutput({});
    EXPECT_EQ(log, "Positive Side;Negetive Side;");
}

TEST(RigsTest, AHoverCarFloatsAndObeys) {
    World world;
    Object& ground = world.NewObject("Ground");
    ground.SetActive(false); // active only once it is complete
    auto& box = ground.Add<BoxCollider>();
    box.m_size = {200, 1, 200};
    box.m_centre = {0, -0.5f, 0};
    ground.SetActive(true);
    Object& car = world.NewObject("Car");
    car.SetWorldPose({{0, 1.5f, 0}});
    auto& body = car.Add<Body>();
    // Gravity then pulls with 18 of the 36 units of force, so the car should settle where half of
    // the force is enough.
    body.m_mass = 36 / 9.81f / 2; // half of the mass that its forces can carry
    body.m_drag = body.m_angularDrag = 2;
    body.m_inertiaBox = Vec3(2);
    auto& control = car.Add<HoverCarControl>();
    for (const Vec3 place : {Vec3(-1, -0.2f, -1), Vec3(1, -0.2f, -1), Vec3(-1, -0.2f, 1), Vec3(1, -0.2f, 1)}) {
        Object& point = world.NewObject("Point", &car);
        point.m_local.position = place;
        control.m_hoverPoints.emplace_back(&point);
    }
    const auto run = [&world](int frames) {
        while (frames-- > 0) world.Frame(0.02), world.EndFrame();
    };
    run(400);
    // The ground's top is at y = 0 and the points hang 0.2 below the car's origin, so 1.2 puts
    // them 1.0 above the ground.
    EXPECT_NEAR(car.GetWorldPose().position.y, 1.2f, 0.05f); // its points at half their height
    EXPECT_NEAR(car.GetWorldPose().position.z, 0, 0.05);
    Input::Get().KeyChanged("Up", true);
    run(20);
    EXPECT_GT(car.GetWorldPose().position.z, 1);
    // Up is released first, so that the turn is made by Right alone.
    Input::Get().KeyChanged("Up", false);
    Input::Get().KeyChanged("Right", true);
    run(20);
    EXPECT_GT(car.GetWorldPose().Forward().x, 0.1f);
    // Input is shared by the whole process, and a key left down would reach later tests.
    Input::Get().KeyChanged("Right", false);
}
