// Which virtual camera is live, how it follows its target, and how views blend.
#include "engine/graphics/Camera.h"
#include "engine/core/World.h"
#include "engine/interface/Rect.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;

namespace {

class CameraTest : public testing::Test {
protected:
    // The members are set up in the order of their declaration, so the world comes first and the
    // camera is on the object before the brain. One frame is run at once, so that a test starts
    // with components that have already been through a frame.
    CameraTest() : m_eye(m_world.NewObject("Eye")), m_camera(m_eye.Add<Camera>()), m_brain(m_eye.Add<CameraBrain>()) {
        Frame();
    }

    VirtualCamera& Add(const std::string& name, int priority, Vec3 place = Vec3(0)) {
        Object& object = m_world.NewObject(name);
        object.m_local.position = place;
        auto& camera = object.Add<VirtualCamera>();
        camera.m_priority = priority;
        return camera;
    }
    void Frame(double seconds = 0.02) {
        m_world.Frame(seconds);
        m_world.EndFrame();
    }
    // The brain may have no live camera, which reads as "none" here instead of following a null
    // pointer.
    std::string Live() const {
        const VirtualCamera* live = m_brain.GetLive();
        return live ? live->GetObject().m_name : "none";
    }

    World m_world;
    Object& m_eye;
    Camera& m_camera;
    CameraBrain& m_brain;
};

TEST_F(CameraTest, TheHighestPriorityShowsAndOfEqualsTheLastRaised) {
    EXPECT_EQ(Live(), "none");
    VirtualCamera& race = Add("race", 10);
    VirtualCamera& side = Add("side", 10);
    VirtualCamera& low = Add("low", 5);
    // No frame is run in this test: the brain answers from the present priorities and active
    // states, so a change shows at the very next question.
    EXPECT_EQ(Live(), "side");
    race.Raise();
    EXPECT_EQ(Live(), "race");
    low.m_priority = 20;
    EXPECT_EQ(Live(), "low");
    low.GetObject().SetActive(false);
    EXPECT_EQ(Live(), "race");
    side.GetObject().SetActive(false);
    side.GetObject().SetActive(true); // coming back raises it
    EXPECT_EQ(Live(), "side");
    // The override goes before priority: race with 10 stays live although low, with 20, is active
    // again. Passing null hands the choice back to the priorities.
    m_brain.Override(&race); // a timeline's choice
    low.GetObject().SetActive(true);
    EXPECT_EQ(Live(), "race");
    m_brain.Override(nullptr);
    EXPECT_EQ(Live(), "low");
}

TEST_F(CameraTest, BlendsByTheTableFromThePresentPicture) {
    std::vector<std::string> told;
    m_brain.m_onLive.Add(&m_brain, [&](VirtualCamera* camera) { told.push_back(camera->GetObject().m_name); });
    // An entry gives the two cameras and the seconds between them; a pair that is not listed takes
    // the default of 0.2 s, as goal to other does below.
    m_brain.SetBlends({{"", "cut", 0}, {"start", "goal", 1}}, 0.2f);
    Add("start", 1, {0, 3, 0});
    Frame();
    EXPECT_EQ(m_eye.m_local.position, Vec3(0, 3, 0)) << "the first is there at once";
    Add("goal", 2, {10, 3, 0});
    // 25 frames of 0.02 s are 0.5 s, half of the one-second blend, so x should be about halfway
    // from 0 to 10.
    for (int i = 0; i < 25; ++i) Frame();
    EXPECT_NEAR(m_eye.m_local.position.x, 5, 0.5f);
    const float half = m_eye.m_local.position.x;
    Add("other", 3, {0, 10, 0}); // interrupts the blend, which goes on from the current view
    // One millisecond is a tiny part of the 0.2 s blend, so the view must still be where it was
    // interrupted. A blend that began at the place of goal would jump to x = 10.
    Frame(0.001);
    EXPECT_NEAR(m_eye.m_local.position.x, half, 0.1f);
    // Ten frames of 0.02 s and the millisecond before make 0.201 s, just past the end of the
    // blend, so the place must match exactly.
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_EQ(m_eye.m_local.position, Vec3(0, 10, 0));
    Add("cut", 4, {7, 7, 7});
    Frame();
    EXPECT_EQ(m_eye.m_local.position, Vec3(7, 7, 7));
    // Each takeover is told once and in order, the first camera and the interrupted blend
    // included.
    EXPECT_EQ(told, (std::vector<std::string>{"start", "goal", "other", "cut"}));
}

// A camera behind a fast bike may lag, but evenly: otherwise the bike shakes on the screen.
TEST_F(CameraTest, FollowsWithTheSameLagAtAnyFrameRate) {
    Object& bike = m_world.NewObject("bike");
    VirtualCamera& chase = Add("chase", 1);
    chase.m_follow = chase.m_lookAt = &bike;
    const float speed = 35, frames[] = {0.016f, 0.034f, 0.017f, 0.008f, 0.05f, 0.02f};
    float least = 1e9f, most = 0;
    for (int i = 0; i < 200; ++i) {
        const float seconds = frames[i % std::size(frames)];
        // The bike moves before the frame is run, by a distance that fits that frame's length, so
        // its speed stays at 35 while the frames vary from 8 to 50 ms.
        bike.m_local.position.z += speed * seconds;
        Frame(seconds);
        // The first 100 frames let the lag grow to its steady size; only the later ones are
        // measured.
        if (i < 100) continue;
        const float lag = bike.m_local.position.z - m_eye.m_local.position.z;
        least = std::min(least, lag), most = std::max(most, lag);
    }
    EXPECT_GT(least, 5.2f);
    EXPECT_LT(most - least, 0.01f);
    // The snap is asked for before the bike jumps and takes effect in the next frame. The camera
    // then stands 5.2 behind the new place at once, with no lag from the long way there.
    chase.SnapToTarget();
    bike.m_local.position = {500, 0, 0};
    Frame();
    EXPECT_NEAR(m_eye.m_local.position.x, 500, 0.01f);
    EXPECT_NEAR(m_eye.m_local.position.z, -5.2f, 0.01f);
}

TEST_F(CameraTest, AFastBikeDoesNotLeapAwayWhenAnotherCameraTakesOver) {
    Object& bike = m_world.NewObject("bike");
    VirtualCamera& chase = Add("chase", 1);
    chase.m_follow = chase.m_lookAt = &bike;
    // Without damping both cameras keep the same fixed distance, so a change in it could come only
    // from the takeover. A view left standing at the old place would fall 3 units further behind
    // with each frame.
    chase.m_followDamping = 0;
    const auto ride = [&] {
        bike.m_local.position.z += 3; // 60 m/s on a slow machine
        Frame(0.05);
        return bike.m_local.position.z - m_eye.m_local.position.z;
    };
    const float distance = ride();
    VirtualCamera& boost = Add("boost", 2);
    boost.m_follow = boost.m_lookAt = &bike;
    boost.m_followDamping = 0;
    for (int i = 0; i < 12; ++i) EXPECT_NEAR(ride(), distance, 0.01f);
}

TEST_F(CameraTest, StaysUprightBehindABikeThatLeansUnlessItIsToRoll) {
    Object& bike = m_world.NewObject("bike");
    // A turn of 90 degrees about y makes the bike face +x, so behind it is -x. The 30 degrees are
    // its lean.
    bike.m_local.rotation = FromEuler({0, 90, 30});
    VirtualCamera& chase = Add("chase", 1);
    chase.m_follow = chase.m_lookAt = &bike;
    Frame();
    EXPECT_NEAR(m_eye.m_local.position.x, -5.2f, 0.01f) << "it stands behind";
    // The right-hand direction has no height while the picture is level. With the roll followed it
    // tilts by about sin 30 = 0.5, well over the 0.3 asked for below.
    EXPECT_NEAR(m_eye.m_local.Right().y, 0, 0.001f);
    chase.m_followsRoll = true;
    Frame();
    EXPECT_GT(std::abs(m_eye.m_local.Right().y), 0.3f);
}

TEST_F(CameraTest, PlacesPointsOnTheScreen) {
    Canvas::Resize(1920, 1080);
    m_camera.m_fieldOfView = 90;
    m_eye.m_local = {{0, 0, -10}};
    struct Case {
        Vec3 point, place;
    };
    // Seen from z = -10 with 90 degrees, the half height at distance 10 is 10 * tan 45 = 10, so y
    // = 10 lies on the upper edge. The half width is 16/9 of that, which puts the third point on
    // the left edge. The third number is the distance ahead, negative for a point behind the eye.
    for (const Case& c : {Case{{0, 0, 0}, {0.5f, 0.5f, 10}}, Case{{0, 10, 0}, {0.5f, 1, 10}},
                          Case{{-10 * 16 / 9.0f, 0, 0}, {0, 0.5f, 10}}, Case{{0, 0, -15}, {0.5f, 0.5f, -5}}}) {
        const Vec3 place = m_camera.WorldToViewport(c.point);
        EXPECT_NEAR(place.x, c.place.x, 1e-4f);
        EXPECT_NEAR(place.y, c.place.y, 1e-4f);
        EXPECT_NEAR(place.z, c.place.z, 1e-4f);
    }
    // The orthographic size is half the height of the view: 10 / 20 of the upper half gives 0.5 +
    // 0.25 = 0.75, however far away the point is.
    m_camera.m_isOrthographic = true;
    m_camera.m_orthographicSize = 20;
    EXPECT_NEAR(m_camera.WorldToViewport({0, 10, 50}).y, 0.75f, 1e-4f);
}

} // namespace
