// Bodies, contacts, wheels and joints, as the race relies on them.
#include "engine/core/World.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Wheel.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Logs contacts by the other object's name.
class Ear : public Component, public ContactListener {
public:
    // Begins and ends in the order they came, each followed by a space: "+floor -floor ".
    std::string m_heard;
    Contact m_last;
    // An end may come after the other object was destroyed. Its collider is null then and "none"
    // is written in place of the name.
    void Note(const char* what, const Contact& contact) {
        m_last = contact;
        m_heard += what + (contact.collider ? contact.collider->GetObject().m_name : "none") + " ";
    }
    void OnContactBegin(const Contact& contact) override { Note("+", contact); }
    // Stays are counted but not written down, or the text would depend on how many steps a test
    // runs.
    void OnContactStay(const Contact& contact) override { m_last = contact, ++m_stays; }
    void OnContactEnd(const Contact& contact) override { Note("-", contact); }
    void OnTriggerEnter(const Contact& contact) override { Note("in:", contact); }
    void OnTriggerExit(const Contact& contact) override { Note("out:", contact); }
    // Empties the log as it is read, so each check sees only what happened since the last one.
    std::string Take() { return std::exchange(m_heard, {}); }
    int m_stays = 0;
};

class PhysicsTest : public testing::Test {
protected:
    // Layers are shared by all worlds. Ghosts list only the road, so they pass through bikes and
    // one another. Any error the world reports fails the test.
    PhysicsTest() {
        DefineLayer("Road");
        DefineGround("Road");
        DefineLayer("Bike", {"Bike", "Wall", "Zone", "Road"});
        DefineLayer("Ghost", {"Road"});
        m_world.m_onError = [](const std::string& error) { ADD_FAILURE() << error; };
    }
    // The half frame keeps rounding from adding or dropping a frame: Run(0.1) makes five, as 0.08
    // is below 0.09 and 0.10 is not.
    void Run(double seconds, double frame = 0.02) {
        for (double time = 0; time < seconds - frame / 2; time += frame) m_world.Frame(frame), m_world.EndFrame();
    }
    // Colliders look for their body when they are switched on, so an object is filled first.
    template <class... More>
    BoxCollider& AddBox(const std::string& name, const std::string& layer, Vec3 position, Vec3 size,
                        Vec3 turn = {0, 0, 0}) {
        // The object is switched on only after its layer, size, pose and further components are
        // set; what is read at that moment would otherwise still have its defaults.
        Object& object = m_world.NewObject(name);
        object.SetActive(false);
        object.m_local = {position, FromEuler(turn)};
        auto& box = object.Add<BoxCollider>();
        box.m_layer = layer;
        box.m_size = size;
        (object.Add<More>(), ...);
        object.SetActive(true);
        return box;
    }
    // Every body made here has an ear, so EarOf may follow the pointer without asking. It fails
    // for a plain AddBox.
    Body& AddBody(const std::string& name, const std::string& layer, Vec3 position, Vec3 size = {1, 1, 1}) {
        return *AddBox<Ear, Body>(name, layer, position, size).GetObject().Get<Body>();
    }
    static Ear& EarOf(const Component& component) { return *component.GetObject().Get<Ear>(); }

    World m_world;
};

TEST_F(PhysicsTest, ContactsBeginStayAndEnd) {
    Ear& floor = *AddBox<Ear>("floor", "Road", {0, -0.5f, 0}, {20, 1, 20}).GetObject().Get<Ear>();
    Body& box = AddBody("box", "Bike", {0, 2, 0});
    // The fall of 1.5 m takes about 0.55 s, which leaves nearly a second of lying still for the
    // stays. The floor's top is at 0, so a box 1 m high comes to rest with its centre at 0.5.
    Run(1.5);
    EXPECT_EQ(EarOf(box).Take(), "+floor ");
    EXPECT_EQ(floor.Take(), "+box ");
    EXPECT_GT(EarOf(box).m_stays, 20);
    EXPECT_NEAR(box.GetObject().m_local.position.y, 0.5f, 0.03f);
    const Contact& contact = EarOf(box).m_last;
    EXPECT_EQ(contact.layer, FindLayer("Road"));
    EXPECT_EQ(contact.mine->GetObject().m_name, "box");
    ASSERT_FALSE(contact.points.empty());
    // Normals point towards the one who is told: up for the box, down for the floor.
    EXPECT_GT(contact.points[0].normal.y, 0.99f);
    EXPECT_LT(floor.m_last.points[0].normal.y, -0.99f);

    // A jump at 6 m/s lasts about 1.2 s. After 0.3 s the box is still in the air, and the 2 s that
    // follow are enough to land.
    box.SetVelocity({0, 6, 0});
    Run(0.3);
    EXPECT_EQ(EarOf(box).Take(), "-floor ");
    Run(2);
    EXPECT_EQ(EarOf(box).Take(), "+floor ");
}

TEST_F(PhysicsTest, TheOtherOneIsToldWhenATouchingThingGoes) {
    BoxCollider& floor = AddBox("floor", "Road", {0, -0.5f, 0}, {20, 1, 20});
    Body &a = AddBody("a", "Bike", {0, 0.5f, 0}), &b = AddBody("b", "Bike", {0, 1.5f, 0});
    Run(0.5);
    EXPECT_EQ(EarOf(a).Take(), "+floor +b ");
    EarOf(b).Take();
    // A switched-off object still exists, so the other one hears its name. A destroyed one, as the
    // floor below, is reported without a collider.
    b.GetObject().SetActive(false);
    Run(0.1);
    EXPECT_EQ(EarOf(a).Take(), "-b ");
    EXPECT_EQ(EarOf(b).Take(), "") << "was switched off";
    m_world.Destroy(&floor.GetObject());
    Run(0.1);
    EXPECT_EQ(EarOf(a).Take(), "-none ");
}

TEST_F(PhysicsTest, AHandlerMayDestroyBoth) {
    class Bomb : public Component, public ContactListener {
        void OnContactBegin(const Contact& contact) override {
            // The floor has no body and must not set the bomb off.
            if (!contact.body) return;
            // Both sides of the contact go while it is being reported, so whoever calls the
            // handlers must not touch either object afterwards.
            GetWorld().Destroy(&contact.body->GetObject());
            GetWorld().Destroy(&GetObject());
        }
    };
    AddBox("floor", "Road", {0, -0.5f, 0}, {20, 1, 20});
    Body& a = AddBody("a", "Bike", {0, 0.6f, 0});
    // A Ref turns false once its object is gone, where a plain pointer would dangle.
    Ref<Body> b = &AddBody("b", "Bike", {0.2f, 1.7f, 0});
    a.GetObject().Add<Bomb>();
    Run(1);
    EXPECT_FALSE(b);
}

TEST_F(PhysicsTest, TriggersAreEnteredAndLeftWithoutAPush) {
    BoxCollider& zone = AddBox("zone", "Zone", {0, 0, 10}, {6, 6, 6});
    // The collider is switched off around the change because it is set up when switched on; a
    // later change of the flag alone might not be seen.
    zone.SetEnabled(false);
    zone.m_isTrigger = true;
    zone.SetEnabled(true);
    Body& bike = AddBody("bike", "Bike", {0, 0, 0});
    bike.m_gravity = {0, 0, 0};
    bike.SetVelocity({0, 0, 10});
    // The zone reaches from z = 7 to 13 and the bike is half a metre long each way. At 10 m/s it
    // is in the middle after one second and at 20, well outside, after two.
    Run(1);
    EXPECT_EQ(EarOf(bike).Take(), "in:zone ");
    Run(1);
    EXPECT_EQ(EarOf(bike).Take(), "out:zone ");
    // A trigger reports but does not push, so the speed is unchanged.
    EXPECT_NEAR(bike.GetVelocity().z, 10, 1e-4f);
}

TEST_F(PhysicsTest, LayersDecideWhatMeets) {
    AddBox("road", "Road", {0, -0.5f, 0}, {20, 1, 20});
    // The bike falls onto the place where the ghost already lies. If the two met, it would log the
    // ghost, or stop on top of it.
    Body &ghost = AddBody("ghost", "Ghost", {0, 0.5f, 0}), &bike = AddBody("bike", "Bike", {0.2f, 3, 0});
    Run(1);
    EXPECT_EQ(EarOf(ghost).Take() + EarOf(bike).Take(), "+road +road ") << "they share a place";
    EXPECT_EQ(FindLayer("no such layer"), -1);
    // Only Bike names Wall in its list. One side is enough, but Wall and Ghost do not name each
    // other at all.
    EXPECT_TRUE(DoLayersMeet(FindLayer("Wall"), FindLayer("Bike"))) << "either may say so";
    EXPECT_FALSE(DoLayersMeet(FindLayer("Wall"), FindLayer("Ghost")));
}

TEST_F(PhysicsTest, PartsOfOneBodyKeepTheirOwnLayers) {
    AddBox("road", "Road", {0, -0.5f, 0}, {20, 1, 20});
    AddBox("wall", "Wall", {0, 2, 0}, {1, 1, 1}); // inside the upper part, whose layer must ignore it
    Body& body = AddBody("body", "Bike", {0, 0.5f, 0});
    Object& upper = m_world.NewObject("upper", &body.GetObject());
    // The body's centre is at 0.5, so this part is at 2, exactly where the wall is. With the layer
    // of the lower part it would be pushed out at once.
    upper.m_local.position = {0, 1.5f, 0};
    auto& part = upper.Add<BoxCollider>();
    part.SetEnabled(false);
    part.m_layer = "Ghost";
    part.SetEnabled(true);
    Run(0.5);
    EXPECT_EQ(EarOf(body).Take(), "+road ");
    // The part that met the road is switched off: the other one lands on it.
    body.GetObject().Get<BoxCollider>()->SetEnabled(false);
    Run(2);
    EXPECT_EQ(EarOf(body).Take(), "-road +road ");
    // The upper part rests with its centre at 0.5 and sits 1.5 above the body's origin: 0.5 - 1.5
    // = -1.
    EXPECT_NEAR(body.GetObject().m_local.position.y, -1, 0.05f);
}

TEST_F(PhysicsTest, KinematicBodiesMeetOneAnotherButNotThoseTheyBelongTo) {
    Body& bike = AddBody("bike", "Bike", {0, 0, 0}, {1, 1, 2});
    bike.m_isKinematic = true;
    Body& fist = AddBody("fist", "Bike", {0.6f, 0, 0}, {0.3f, 0.3f, 0.3f});
    fist.m_isKinematic = true;
    // The fist overlaps the bike from x = 0.45 to 0.5, but as its child it must not report that.
    fist.GetObject().SetParent(&bike.GetObject());
    Body& victim = AddBody("victim", "Bike", {2, 0, 0}, {1, 1, 2});
    victim.m_isKinematic = true;
    Run(0.1);
    EXPECT_EQ(EarOf(fist).Take(), "");
    // Now the fist reaches from 1.35 to 1.65 and the victim begins at 1.5. Both are kinematic, so
    // the touch is reported and nobody is moved.
    fist.GetObject().m_local.position.x = 1.5f;
    Run(0.1);
    EXPECT_EQ(EarOf(fist).Take(), "+victim ");
    EXPECT_FLOAT_EQ(victim.GetObject().m_local.position.x, 2);
}

TEST_F(PhysicsTest, AMovedKinematicBodyPushesOnItsWay) {
    Body &pusher = AddBody("pusher", "Bike", {0, 0, 0}), &box = AddBody("box", "Bike", {1.2f, 0, 0});
    pusher.m_isKinematic = true;
    box.m_gravity = {0, 0, 0};
    for (int i = 0; i < 25; ++i) {
        // 0.04 m in a frame of 0.02 s makes 2 m/s. The gap of 0.2 m is closed after five frames,
        // and the speed derived from the move is what the box receives.
        pusher.MovePosition(pusher.GetObject().m_local.position + Vec3(0.04f, 0, 0));
        Run(0.02);
    }
    EXPECT_NEAR(pusher.GetVelocity().x, 2, 0.01f);
    EXPECT_GT(box.GetVelocity().x, 1.5f);
}

TEST_F(PhysicsTest, FreezingStopsTheOldMovementToo) {
    Body& box = AddBody("box", "Bike", {0, 0, 0});
    box.m_gravity = {0, 0, 0};
    box.m_angularDrag = 0;
    box.SetVelocity({3, 4, 5});
    box.SetSpin({1, 2, 3});
    // Set after the body was given its speed: the part along y and the turns about x and z must
    // stop, while x goes on for 3 * 0.5 = 1.5 m and the turn about y stays 2.
    box.m_freeze = FreezeY | FreezeTurnX | FreezeTurnZ;
    Run(0.5);
    EXPECT_NEAR(box.GetObject().m_local.position.x, 1.5f, 0.01f);
    EXPECT_FLOAT_EQ(box.GetObject().m_local.position.y, 0);
    EXPECT_LT(glm::length(box.GetSpin() - Vec3(0, 2, 0)), 1e-5f);
}

// The same push, given once a frame, moves a body as far on a machine that draws only ten frames a second.
TEST_F(PhysicsTest, ForcesActInAllStepsOfTheirFrame) {
    for (const double frame : {0.02, 0.1}) {
        class Engine : public Component {
            // The frame in which the last push was given.
            std::uint64_t m_frame = 0;
            void OnPhysicsStep() override {
                // A long frame holds several steps, and only the first of them gives the push. The
                // exchange stores the current frame and hands back the former one for the
                // comparison.
                if (std::exchange(m_frame, GetWorld().m_frame) != GetWorld().m_frame)
                    GetObject().Get<Body>()->AddForce({0, 0, 10});
            }
        };
        Body& box = AddBody("box", "Ghost", {0, 0, 0});
        box.m_gravity = {0, 0, 0};
        box.GetObject().Add<Engine>();
        Run(1, frame);
        // 10 N on 1 kg for a second make 10 m/s at either frame rate. If a push acted in one step
        // of 0.02 s only, the ten long frames would reach just 2.
        EXPECT_NEAR(box.GetVelocity().z, 10, 0.01f) << frame;
        // An impulse changes the speed at once, without a step in between.
        box.AddForce({0, 0, -5}, Push::Impulse);
        EXPECT_NEAR(box.GetVelocity().z, 5, 0.01f);
    }
}

TEST_F(PhysicsTest, OnlySomePushesAreHarderForHeavyBodies) {
    // The impulse of 10 is divided by the mass of 4 and gives 2.5; the change of velocity ignores
    // the mass and gives 10. No time passes, so gravity has no part in it.
    for (const auto& [push, speed] : {std::pair(Push::Impulse, 2.5f), {Push::VelocityChange, 10.0f}}) {
        Body& box = AddBody("box", "Ghost", {0, 0, 0});
        box.m_mass = 4;
        box.AddForce({10, 0, 0}, push);
        EXPECT_FLOAT_EQ(box.GetVelocity().x, speed);
    }
}

TEST_F(PhysicsTest, DragMayExceedOne) {
    Body& box = AddBody("box", "Ghost", {0, 0, 0});
    box.m_gravity = {0, 0, 0};
    box.m_drag = 9;
    box.SetVelocity({10, 0, 0});
    Run(0.02);
    // Drag takes 9 * 0.02 = 0.18 of the speed and leaves 8.2. Limited to 1, it would leave 9.8.
    EXPECT_NEAR(box.GetVelocity().x, 10 * (1 - 9 * 0.02f), 1e-4f);
}

TEST_F(PhysicsTest, TheCentreOfMassMovesWithoutMovingTheBody) {
    Body& box = AddBody("box", "Bike", {0, 5, 0});
    box.m_gravity = {0, 0, 0};
    Run(0.1);
    // Changed after the body has already run, so the new centre must be taken over without
    // shifting the object: it stays at (0, 5, 0) and the centre lies at (0.5, 3, 0).
    box.m_centreOfMass = {0.5f, -2, 0};
    Run(0.1);
    EXPECT_EQ(box.GetObject().m_local.position, Vec3(0, 5, 0));
    EXPECT_EQ(box.GetWorldCentreOfMass(), Vec3(0.5f, 3, 0));
    // The push runs along the line from this point to the centre of mass, so it has no lever.
    box.AddForceAt({10, 0, 0}, {0, 3, 0}, Push::Impulse); // at its height: no turn
    EXPECT_EQ(box.GetSpin(), Vec3(0, 0, 0));
}

TEST_F(PhysicsTest, DrawingBlendsBetweenSteps) {
    Body& box = AddBody("box", "Bike", {0, 0, 0});
    box.m_gravity = {0, 0, 0};
    box.SetVelocity({10, 0, 0});
    float last = -1;
    for (int i = 0; i < 60; ++i) {
        // Frames and physics steps do not fall together here. Poses taken straight from the steps
        // would advance unevenly from frame to frame; blended ones advance 10 / 60 m each time.
        Run(1 / 60.0, 1 / 60.0);
        const float drawn = box.GetObject().GetDrawnPose().position.x;
        // The first frames have no earlier steps to blend between, so they are not checked.
        if (i > 3) {
            EXPECT_NEAR(drawn - last, 10 / 60.0f, 1e-3f) << i;
        }
        last = drawn;
    }
    // Placing is a jump: the drawn pose must be there at once and not glide over from the old
    // place.
    box.Place({100, 0, 0}, {1, 0, 0, 0});
    EXPECT_FLOAT_EQ(box.GetObject().GetDrawnPose().position.x, 100) << "no way between";
}

TEST_F(PhysicsTest, NearestPointsOfColliders) {
    // A cube turned by a quarter about the upright axis covers the same space, so the expected
    // points stay simple while the turn is still worked through.
    const BoxCollider& box = AddBox("box", "Default", {0, 0, 0}, {2, 2, 2}, {0, 90, 0});
    Object& object = m_world.NewObject("mesh");
    Mesh square;
    for (const Vec3 corner : {Vec3(-5, 0, -5), Vec3(-5, 0, 5), Vec3(5, 0, 5), Vec3(5, 0, -5)})
        square.vertices.push_back({corner, {0, 1, 0}, {}, 0, 0, 0});
    square.indices = {0, 1, 2, 0, 2, 3};
    object.SetActive(false);
    auto& mesh = object.Add<MeshCollider>();
    mesh.m_mesh = std::make_shared<Mesh>(square);
    object.SetActive(true);
    // A point inside the box is its own nearest point. Above the square the nearest one lies
    // straight below, and beyond its edge it is held to the edge: 9 becomes 5.
    const struct {
        const Collider& collider;
        Vec3 point, nearest;
    } cases[] = {{box, {5, 0.5f, 0}, {1, 0.5f, 0}},
                 {box, {0.3f, 0.2f, 0}, {0.3f, 0.2f, 0}},
                 {mesh, {2, 3, 1}, {2, 0, 1}},
                 {mesh, {9, 1, 0}, {5, 0, 0}}};
    for (const auto& [collider, point, nearest] : cases)
        EXPECT_LT(glm::length(collider.ClosestPoint(point) - nearest), 0.01f) << collider.GetObject().m_name << point.x;
}

// ---- Wheels.

class WheelTest : public PhysicsTest {
protected:
    // A frame on two wheels that stays upright by itself.
    Body& AddBike(Vec3 position) {
        // Body and wheels are put together while the object is off, so that they start as one. The
        // bike has no collider: the wheels alone carry it.
        Object& object = m_world.NewObject("bike");
        object.SetActive(false);
        object.m_local.position = position;
        Body& body = object.Add<Body>();
        body.m_mass = 900;
        body.m_inertiaBox = {0.6f, 1, 2};
        body.m_centreOfMass = {0, 0.5f, 0};
        body.m_angularDrag = 9;
        body.m_freeze = FreezeTurnZ;
        for (const float z : {0.75f, -0.75f}) {
            Object& wheel = m_world.NewObject("wheel", &object);
            wheel.m_local.position = {0, 0.56f, z};
            // The front wheel comes first and the rear one second; the tests below rely on that
            // order.
            m_wheels.push_back(&wheel.Add<Wheel>());
        }
        object.SetActive(true);
        return body;
    }
    std::vector<Wheel*> m_wheels;
};

TEST_F(WheelTest, StandsOnARampWithoutCreeping) {
    AddBox("ramp", "Road", {0, -0.5f, 0}, {40, 1, 40}, {8, 0, 0}).m_material.tag = "Sand";
    Body& bike = AddBike({0, 0.5f, 0});
    for (Wheel* wheel : m_wheels) wheel->m_brakeTorque = 1500;
    EXPECT_FALSE(m_wheels[0]->m_isGrounded);
    // Before the first step the wheel hangs at the lowest point of its travel, 0.25 m under its
    // mount: 0.5 + 0.56 - 0.25 = 0.81.
    EXPECT_NEAR(m_wheels[0]->GetWheelPose().position.y, 0.5f + 0.56f - 0.25f, 0.001f) << "full droop";
    // Three seconds to settle first; what counts is the creeping in the five seconds after them,
    // at most 2 mm.
    Run(3);
    const Vec3 before = bike.GetObject().m_local.position;
    Run(5);
    EXPECT_LT(glm::length(bike.GetObject().m_local.position - before), 0.002f);
    EXPECT_TRUE(m_wheels[0]->m_isGrounded);
    EXPECT_EQ(m_wheels[0]->GetSurfaceTag(), "Sand");
    EXPECT_NEAR(m_wheels[0]->m_ground.normal.z, std::sin(glm::radians(8.0f)), 0.001f);
    // Together the wheels carry the weight of 8829 N. The slope takes about one percent off what
    // presses on the ramp, well within the tolerance.
    EXPECT_NEAR(m_wheels[0]->m_load + m_wheels[1]->m_load, 900 * 9.81f, 200);
}

TEST_F(WheelTest, DrivesSteersAndLands) {
    AddBox("road", "Road", {0, -0.5f, 0}, {400, 1, 400});
    Body& bike = AddBike({0, 6, 0});
    // The rear wheel drives while the bike is still falling from 6 m. The front one turns only
    // because the road rolls under it, which its speed below shows.
    m_wheels[1]->m_motorTorque = 3000;
    Run(3);
    EXPECT_GT(bike.GetVelocity().z, 10);
    EXPECT_LT(std::abs(bike.GetObject().m_local.position.y), 0.15f) << "the fall from 6 m did not throw it";
    EXPECT_GT(m_wheels[0]->m_rpm, 250);
    // Positive angles steer to the right, towards +x.
    m_wheels[0]->m_steerAngle = 7;
    Run(0.5);
    EXPECT_GT(bike.GetObject().m_local.Forward().x, 0.2f) << "to the right";
}

// ---- Walls, at the speed of a boosting bike.

TEST_F(PhysicsTest, GroundIsFoundWhereItIsNowAndAsLongAsItIsThere) {
    // Looks straight down from y = 3. The -9 for no ground is lower than anything in the test.
    const auto heightOfGround = [] {
        GroundHit hit;
        return FindGround({0, 3, 0}, {0, -1, 0}, hit) ? hit.point.y : -9;
    };
    // This wall hangs under the starting point, with its top at 2.5, and must be passed over,
    // because only the road's layer was defined as ground.
    AddBox("wall", "Wall", {0, 2, 0}, {4, 1, 4});
    BoxCollider& road = AddBox("road", "Road", {0, -0.5f, 0}, {20, 1, 20});
    Body& lift = AddBody("lift", "Road", {0, 0.5f, 0});
    lift.m_isKinematic = true;
    Run(0.1);
    EXPECT_NEAR(heightOfGround(), 1, 0.01f);
    // The lift's top is half a metre above its centre, so it goes from 1 to 1.5, and the search
    // must find it at its new place.
    lift.MovePosition({0, 1, 0});
    Run(0.1);
    EXPECT_NEAR(heightOfGround(), 1.5f, 0.01f);
    // No frame runs before the next search: a destroyed object has to be gone for it at once, and
    // likewise the road when it is switched off.
    m_world.Destroy(&lift.GetObject());
    EXPECT_NEAR(heightOfGround(), 0, 0.01f);
    road.SetEnabled(false);
    EXPECT_EQ(heightOfGround(), -9);
}

TEST_F(PhysicsTest, FastBodiesStayOnTheRoadSideOfWalls) {
    Object& object = m_world.NewObject("wall");
    object.SetActive(false);
    auto& wall = object.Add<WallCollider>();
    wall.m_layer = "Wall";
    wall.m_material.friction = 0;
    // 64 blocks of 5 m each stand end to end, so a sliding bike crosses many seams, where it could
    // get caught.
    for (float z = -20; z < 300; z += 5) {
        const auto plane = [](float x) { return Plane({x, 0, 0}, {x, 0, 1}, {x, 1, 0}); }; // looks to the left
        // The block is solid between x = 10, the side facing the road, and x = 15. Its eight
        // corners come from the three loops below.
        WallCollider::Block block{{}, plane(10), plane(15)};
        for (const float x : {10.0f, 15.0f})
            for (const float y : {-2.0f, 10.0f})
                for (const float end : {z, z + 5}) block.corners.emplace_back(x, y, end);
        wall.m_blocks.push_back(block);
    }
    object.SetActive(true);
    for (const float angle : {10.0f, 30.0f, 60.0f, 90.0f})
        for (const float start : {0.0f, 0.7f, 1.9f, 3.3f, 4.6f}) {
            Body& bike = AddBody("bike", "Bike", {0, 0, start}, {0.6f, 0.6f, 2});
            bike.m_gravity = {0, 0, 0};
            bike.m_freeze = FreezeTurn | FreezeY;
            bike.GetObject().Get<BoxCollider>()->m_material.friction = 0;
            // 75 m/s are 1.5 m in one frame of 0.02 s, far more than the bike's half width of 0.3,
            // so it could get deep into the wall between two steps.
            bike.SetVelocity(Vec3(std::sin(glm::radians(angle)), 0, std::cos(glm::radians(angle))) * 75.0f);
            // The position is looked at after each frame, since a body that was pushed back out
            // would not show at the end how deep it had been. Up to 2 m inside are allowed on the
            // way, none at the end.
            float deepest = 0;
            for (int i = 0; i < 50; ++i) {
                Run(0.02);
                deepest = std::max(deepest, bike.GetObject().m_local.position.x);
            }
            EXPECT_LT(deepest, 12) << angle;
            EXPECT_LT(bike.GetObject().m_local.position.x, 10) << angle;
            // Only the speed into the wall may be lost; along it nine tenths must remain. Hit at
            // 60 degrees, 37.5 m/s run along the wall and more than 32.75 are expected. The 1
            // taken off leaves room at 90 degrees, where nothing runs along it.
            EXPECT_GT(bike.GetVelocity().z, 75 * std::cos(glm::radians(angle)) * 0.9f - 1)
                << "slides on, hit at " << angle;
            EXPECT_EQ(EarOf(bike).Take().substr(0, 6), "+wall ") << "one wall, whatever its blocks";
            // Bikes meet one another, so the last one must be gone before the next starts in the
            // same place.
            m_world.Destroy(&bike.GetObject());
        }
}

// ---- Joints.

TEST_F(PhysicsTest, ARagdollFollowsUntilItIsReleased) {
    AddBox("road", "Road", {0, -0.5f, 0}, {20, 1, 20});
    Object& rider = m_world.NewObject("rider");
    rider.m_local.position = {0, 3, 0};
    std::vector<Body*> limbs;
    for (int i = 0; i < 3; ++i) {
        // Ghosts do not meet each other, so neighbouring limbs are held apart by their joints
        // alone. They are 0.5 m from centre to centre.
        Body& limb = AddBody("limb", "Ghost", {0, 3 + 0.5f * static_cast<float>(i), 0}, {0.2f, 0.4f, 0.2f});
        limb.m_isKinematic = true;
        limb.GetObject().SetParent(&rider);
        // The lowest limb has nothing below to hang on. Each other one is joined to its
        // predecessor, halfway between the two centres.
        if (i > 0) {
            auto& joint = limb.GetObject().Add<Joint>();
            joint.m_other = limbs.back();
            joint.m_anchor = {0, -0.25f, 0};
        }
        limbs.push_back(&limb);
    }
    // Moving the parent alone must carry the kinematic limbs along, joints or not.
    rider.m_local.position = {4, 3, 0};
    Run(0.5);
    EXPECT_FLOAT_EQ(limbs[2]->GetObject().GetWorldPose().position.x, 4) << "led by its bone";
    // From here on physics leads the limbs. The push at the top tips over a pile that might
    // otherwise come down straight.
    for (Body* limb : limbs) limb->m_isKinematic = false;
    limbs[2]->AddForce({3, 0, 0}, Push::Impulse);
    Run(4);
    for (std::size_t i = 0; i < 3; ++i) {
        const Pose pose = limbs[i]->GetObject().GetWorldPose();
        EXPECT_LT(pose.position.y, 0.6f) << "lies on the road";
        EXPECT_GT(pose.position.y, 0);
        if (i == 0) continue;
        const Pose below = limbs[i - 1]->GetObject().GetWorldPose();
        // The joint's point is reckoned from both sides, 0.25 below the upper centre and 0.25
        // above the lower one. The gap between the two results shows how far the joint was pulled
        // apart.
        EXPECT_LT(glm::length(pose.ToWorld({0, -0.25f, 0}) - below.ToWorld({0, 0.25f, 0})), 0.03f) << "holds together";
        EXPECT_LT(Angle(pose.Up(), below.Up()), 55);
    }
}

// ---- The same run twice.

std::string Tumble() {
    // A world of its own for each run, with the random numbers seeded afresh, so that both runs
    // begin alike.
    World world;
    Random::Seed(5);
    std::vector<Object*> boxes;
    const auto add = [&](Vec3 position, Vec3 size, bool isBody) {
        Object& object = world.NewObject("box");
        object.SetActive(false);
        object.m_local.position = position;
        object.Add<BoxCollider>().m_size = size;
        // The floor has no body and stays out of the list, which holds just the boxes that can be
        // pushed and compared.
        if (isBody) object.Add<Body>(), boxes.push_back(&object);
        object.SetActive(true);
    };
    add({0, -0.5f, 0}, {20, 1, 20}, false);
    for (int i = 0; i < 30; ++i)
        add({Random::Range(-2.0f, 2.0f), 5 + i, Random::Range(-2.0f, 2.0f)}, {1, 0.6f, 0.8f}, true);
    // 3000 frames of 0.02 s make a minute. Every 100 frames, or 2 s, the next box is kicked, which
    // reaches each of the 30 once and keeps the pile from coming to rest early.
    for (int i = 0; i < 60 * 50; ++i) {
        if (i % 100 == 0)
            boxes[static_cast<std::size_t>(i / 100 % 30)]->Get<Body>()->AddForce({0, 8, 2}, Push::VelocityChange);
        world.Frame(0.02);
        world.EndFrame();
    }
    std::string poses;
    // The raw bytes are kept, so the comparison allows no tolerance: a difference in the last bit
    // of one number is enough to fail.
    for (const Object* box : boxes) poses.append(reinterpret_cast<const char*>(&box->m_local), sizeof(Pose));
    return poses;
}

// Both runs share one process, so anything the first leaves behind that changes the second shows
// up here too.
TEST(PhysicsRepeatTest, SameInputsGiveTheSamePosesAfterAMinute) { EXPECT_EQ(Tumble(), Tumble()); }

} // namespace
