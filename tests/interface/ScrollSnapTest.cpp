// A row that comes to rest on one of its elements.
#include "InterfaceTest.h"
#include "game/shell/widgets/ScrollSnapRect.h"

using namespace engine;

// Puts five elements 400 wide into a view 1000 wide and checks that ScrollSnapRect brings one of
// them to the middle: at the start, on request and after a drag. Movement takes time, so each
// check comes after a rest of 100 frames.
TEST_F(InterfaceTest, ARowRestsOnItsNearestElement) {
    auto& view = Add<ScrollView>("View", m_canvas, {0, 0}, {1000, 300});
    view.m_isHorizontal = true, view.m_isVertical = false;
    Rect& content = RectOf(Add<Group>("Content", &view.GetObject(), {0, 0}, {0, 0}));
    view.m_content = &content;
    std::vector<Rect*> elements;
    for (int i = 0; i < 5; ++i)
        elements.push_back(&RectOf(Add<Shape>("Element", &content.GetObject(), {0, 0}, {400, 200})));
    auto& row = view.GetObject().Add<ScrollSnapRect>();
    const auto rest = [&] {
        for (int i = 0; i < 100; ++i) Frame();
    };
    const auto isInMiddle = [&](int i) {
        return std::abs(elements[static_cast<std::size_t>(i)]->GetWorldBox().Centre().x - 960) < 2;
    };

    rest();
    EXPECT_TRUE(isInMiddle(0));
    EXPECT_FLOAT_EQ(elements[0]->m_scale.x, 1);
    // The neighbour of the middle element is smaller: 1 - 0.08 * 2 = 0.84.
    EXPECT_NEAR(elements[1]->m_scale.x, 1 - 0.4f / 5 * 2, 0.001f);
    row.LastElementInCenter();
    rest();
    EXPECT_TRUE(isInMiddle(4));

    m_input.TouchBegan(0, {960, 540}); // drawn a little less than two elements back
    Frame();
    // A frame for each 40 units, so the row follows a drag instead of one jump of 840.
    for (int x = 960; x <= 1800; x += 40) m_input.TouchMoved(0, {static_cast<float>(x), 540}), Frame();
    for (int i = 0; i < 10; ++i) Frame(); // held still
    m_input.TouchEnded(0, {1800, 540});
    rest();
    EXPECT_TRUE(isInMiddle(2)) << row.GetCentre();
}
