// Tweens end exactly where they should, whatever the steps.
#include "InterfaceTest.h"

using namespace engine;

namespace {

// Runs tweens on one shape with frames of chosen length and checks the values they leave behind,
// how often onDone is called and when they stop. The members build on each other, object and rect
// coming from the shape, so their order has to stay.
class TweenTest : public InterfaceTest {
protected:
    Shape& m_shape = Add<Shape>("s", m_canvas, {100, 0}, {50, 50});
    Object& m_object = m_shape.GetObject();
    Rect& m_rect = RectOf(m_shape);
};

TEST_F(TweenTest, EndExactly) {
    for (const Ease ease :
         {Ease::Linear, Ease::OutQuad, Ease::InQuad, Ease::InOutQuad, Ease::OutBack, Ease::OutBounce}) {
        m_rect.m_position = {100, 0};
        int done = 0;
        Tween::Move(m_object, {300.1f, -7.7f}, 0.1, {.ease = ease, .onDone = [&] { ++done; }});
        // After 0.03 of 0.1 seconds the move is under way. Five more such frames reach 0.18, well
        // past the end, and the target must still be met exactly, with one call of onDone.
        Frame(0.03);
        EXPECT_NE(m_rect.m_position, Vec2(100, 0));
        EXPECT_EQ(done, 0);
        for (int i = 0; i < 5; ++i) Frame(0.03);
        EXPECT_EQ(m_rect.m_position, Vec2(300.1f, -7.7f)) << static_cast<int>(ease);
        EXPECT_EQ(done, 1);
        EXPECT_FALSE(Tween::IsRunning(m_object));
    }
    Tween::Scale(m_object, Vec2(3), 0);
    EXPECT_EQ(m_rect.m_scale, Vec2(3)) << "at once";
    Tween::Alpha(m_object, 0.25f, 0.01);
    m_object.SetActive(false); // goes on while hidden
    Frame();
    EXPECT_EQ(m_object.Get<Group>()->m_alpha, 0.25f);
}

TEST_F(TweenTest, RepeatsDelaysAndCancels) {
    std::vector<float> values;
    const auto note = [&](float value) { values.push_back(std::round(value * 100) / 100); };
    // With the delay taken off, the frames fall at 0.01, 0.03, 0.05, 0.07 and 0.09 of a way that
    // takes 0.04 each direction: 0.25 and 0.75 going up, 0.75 and 0.25 coming back, then the exact
    // 0. The last two frames report nothing.
    Tween::Number(m_object, 0, 1, 0.04, note, {.repeats = 1, .isBackAndForth = true, .delay = 0.01});
    for (int i = 0; i < 7; ++i) Frame(0.02);
    EXPECT_EQ(values, (std::vector<float>{0.25f, 0.75f, 0.75f, 0.25f, 0}));

    int done = 0;
    // Repeats of -1 go on without end: 1.5 seconds are fifteen rounds, and it still runs.
    Tween::RotateZ(m_object, 90, 0.1, {.repeats = -1, .onDone = [&] { ++done; }});
    for (int i = 0; i < 50; ++i) Frame(0.03);
    EXPECT_TRUE(Tween::IsRunning(m_object));
    Tween::Cancel(m_object);
    const float angle = m_rect.m_angle;
    Frame();
    EXPECT_EQ(m_rect.m_angle, angle);

    Tween::Number(m_object, 0, 1, 0.05, [&](float) { m_world.Destroy(&m_object); }, {.onDone = [&] { ++done; }});
    for (int i = 0; i < 5; ++i) Frame();
    // The counter is shared with the cancelled tween above, so neither of the two called its
    // onDone.
    EXPECT_EQ(done, 0) << "ends silently with its target";
}

TEST_F(TweenTest, MayStartAnotherFromItsEnd) {
    int rounds = 0;
    // The function is captured by reference because it names itself. Two moves bring three rounds:
    // the third call starts nothing.
    std::function<void()> again = [&] {
        if (++rounds < 3) Tween::Move(m_object, {0, 0}, 0.01, {.onDone = again});
    };
    again();
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_EQ(rounds, 3);
}

TEST_F(TweenTest, LeavesWhatPopsUpWhereItWasPut) {
    Rect& bubble = RectOf(Add<Appear>("bubble", m_canvas, {0, 0}, {50, 50}));
    // Moved after Appear was added, so its animation must not bring back an earlier place.
    bubble.m_position = {300, 0};
    for (int i = 0; i < 20; ++i) Frame();
    EXPECT_EQ(bubble.m_position, Vec2(300, 0));
    EXPECT_EQ(bubble.m_scale, Vec2(1));
}

} // namespace
