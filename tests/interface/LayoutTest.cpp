// Where rectangles come to lie, and how lists and texts fill them.
#include "InterfaceTest.h"
#include "engine/core/Template.h"

#include <algorithm>

using namespace engine;

namespace {

class LayoutTest : public InterfaceTest {
protected:
    static std::string Describe(const Box& box) {
        std::string text;
        for (const float value : {box.low.x, box.low.y, box.high.x, box.high.y})
            text += std::to_string(std::lround(value)) + " ";
        return text;
    }
    std::string Where(const Component& component) { return Describe(RectOf(component).GetWorldBox()); }
};

TEST_F(LayoutTest, PlacesAtEveryWindow) {
    struct Case {
        Place place;
        Vec2 at, size;
        const char *wide, *square; // 1280 x 720, 1024 x 768
    };
    const Case cases[] = {
        {Place::Centre, {0, 0}, {200, 100}, "860 490 1060 590 ", "860 670 1060 770 "},
        {Place::TopRight, {-40, -30}, {200, 100}, "1680 950 1880 1050 ", "1680 1310 1880 1410 "},
        {Place::BottomLeft, {40, 30}, {200, 100}, "40 30 240 130 ", "40 30 240 130 "},
        {Place::Fill, {0, 0}, {-100, -100}, "50 50 1870 1030 ", "50 50 1870 1390 "},
        {Place::FillTop, {0, 0}, {0, 120}, "0 960 1920 1080 ", "0 1320 1920 1440 "},
        {Place::FillRight, {0, 0}, {300, 0}, "1620 0 1920 1080 ", "1620 0 1920 1440 "},
    };
    for (const Case& c : cases) {
        const Shape& shape = Add<Shape>("s", m_canvas, c.at, c.size, c.place);
        Canvas::Resize(1280, 720);
        EXPECT_EQ(Where(shape), c.wide) << ToName(c.place);
        Canvas::Resize(1024, 768);
        EXPECT_EQ(Where(shape), c.square) << ToName(c.place);
    }
    Canvas::Resize(1600, 720);
    EXPECT_EQ(Canvas::Width(), 2400);
}

TEST_F(LayoutTest, TurnedAndScaledRectanglesKeepTheirPlace) {
    const Shape& parent = Add<Shape>("parent", m_canvas, {100, 50}, {400, 200});
    RectOf(parent).m_angle = 90;
    RectOf(parent).m_scale = Vec2(2);
    const Shape& child = Add<Shape>("child", &parent.GetObject(), {10, 0}, {50, 20}, Place::TopLeft);
    Rect& rect = RectOf(child);
    EXPECT_EQ(Where(parent), "860 190 1260 990 ");
    EXPECT_EQ(Where(child), "860 210 900 310 ");
    EXPECT_NEAR(rect.ToLocal(rect.ToWorld({7, -3})).x, 7, 0.001);
    rect.SetPivot({1, 0});
    EXPECT_EQ(Where(child), "860 210 900 310 ");
    rect.SetParent(*m_canvas);
    EXPECT_EQ(Where(child), "860 210 900 310 ");
    rect.SetWorldPosition({500, 400});
    EXPECT_EQ(rect.GetWorldPosition(), Vec2(500, 400));
}

TEST_F(LayoutTest, RowsColumnsAndGrids) {
    struct Case {
        const char* name;
        std::function<void(Layout&)> set;
        const char *first, *second;
    };
    const Case cases[] = {
        {"column", [](Layout&) {}, "50 350 150 400 ", "0 250 200 330 "},
        {"row, right",
         [](Layout& l) {
             l.m_axis = Axis::Row;
             l.m_align = Align::Right;
             l.m_padding = {10, 0};
         },
         "-130 175 -30 225 ", "-10 160 190 240 "},
        {"column, stretched",
         [](Layout& l) {
             l.m_stretches = true;
             l.m_padding = {5, 5};
         },
         "5 345 195 395 ", "5 245 195 325 "},
        {"column, fitting",
         [](Layout& l) {
             l.m_fits = true;
             l.m_padding = {10, 10};
         },
         "60 110 160 160 ", "10 10 210 90 "},
        {"grid",
         [](Layout& l) {
             l.m_axis = Axis::Grid;
             l.m_cell = {80, 60};
             l.m_align = Align::Left;
         },
         "0 340 80 400 ", "100 340 180 400 "},
    };
    for (const Case& c : cases) {
        Layout& layout = Add<Layout>("l", m_canvas, {0, 0}, {200, 400}, Place::BottomLeft);
        layout.m_gap = {20, 20};
        c.set(layout);
        Object* own = &layout.GetObject();
        const Shape& ground = Add<Shape>("ground", own, {0, 0}, {0, 0}, Place::Fill);
        const Shape& first = Add<Shape>("a", own, {0, 0}, {100, 50});
        Add<Shape>("hidden", own, {0, 0}, {100, 500}).GetObject().SetActive(false);
        const Shape& second = Add<Shape>("b", own, {0, 0}, {200, 80});
        Frame();
        EXPECT_EQ(Where(first), c.first) << c.name;
        EXPECT_EQ(Where(second), c.second) << c.name;
        EXPECT_EQ(Where(ground), Where(layout)) << c.name;
        m_world.Destroy(own);
    }
}

TEST_F(LayoutTest, TextsWrapShrinkAndFit) {
    Label& label = Add<Label>("text", m_canvas, {0, 0}, {300, 40});
    label.m_size = 40;
    label.m_text = "one two three four five six seven";
    const float lines = label.Measure().y / 40;
    EXPECT_GT(lines, 2);
    EXPECT_LE(label.Measure().x, 300);
    label.m_text = "<b>one</b> two three <color=gold>four</color> five six seven";
    EXPECT_NEAR(label.Measure().y / 40, lines, 1.2) << "tags take no room";
    label.m_text = "I <3 you";
    label.m_wraps = false;
    const float wide = label.Measure().x;
    label.m_text = "I  you";
    const float plain = label.Measure().x;
    EXPECT_GT(wide, plain + 20) << "what is no tag stays";
    label.m_text = "</b>I  </color>you</link>";
    EXPECT_EQ(label.Measure().x, plain) << "a tag that closes nothing is left out";

    label.m_fits = label.m_wraps = true;
    label.m_text = "one two three four five six seven";
    Frame();
    EXPECT_EQ(RectOf(label).GetSize(), Vec2(300, label.Measure().y));

    label.m_text = "see <link=shop>the shop</link>";
    label.m_align = Align::Left;
    Frame();
    const Box box = RectOf(label).GetWorldBox();
    std::string links;
    label.m_onLink.Add(&label, [&](const std::string& link) { links += link + " "; });
    Tap({box.low.x + 10, box.high.y - 20});
    Tap({box.low.x + 100, box.high.y - 20});
    EXPECT_EQ(links, "shop ");
}

TEST_F(LayoutTest, LettersThatAFaceLacksTakeTheRoomOfOthers) {
    Label& label = Add<Label>("text", m_canvas, {0, 0}, {900, 40});
    struct Case {
        Face face;
        std::string text, shown;
    };
    for (const Case& c : {Case{Face::Title, "Noël, œuvre, Größe", "NOËL, ŒUVRE, GRÖßE"},
                          {Face::Title, "ě", "?"},
                          {Face::Text, "東 \xC3", "? ?"},
                          {Face::Text, "a\tb", "a    b"}}) {
        label.m_face = c.face;
        label.m_text = c.text;
        const float width = label.Measure().x;
        label.m_text = c.shown;
        EXPECT_EQ(label.Measure().x, width) << c.text;
        label.m_text += "i";
        EXPECT_GT(label.Measure().x, width);
    }
}

TEST_F(LayoutTest, FrenchMarksStayWithTheirWord) {
    Label& whole = Add<Label>("whole", m_canvas, {0, 0}, {900, 40});
    whole.m_size = 40;
    whole.m_text = "Encore gagné";
    const float width = whole.Measure().x;
    Label& label = Add<Label>("narrow", m_canvas, {0, 0}, {width + 4, 40});
    label.m_size = 40;
    for (const char* text : {"Encore gagné !", "Encore gagné ?", "« Encore gagné »"}) {
        label.m_text = text;
        EXPECT_LT(label.Measure().x, width - 20) << text;
    }
}

// A view of 400 x 300 with a content that is 1000 high.
class ScrollTest : public LayoutTest {
protected:
    ScrollTest() {
        m_holder.SetActive(false);
        m_view = &Add<RowList>("View", &m_holder, {0, 0}, {400, 300});
        const Shape& content = Add<Shape>("Content", &m_view->GetObject(), {0, 0}, {0, 1000}, Place::FillTop);
        m_view->m_content = &RectOf(content);
        Part row("Row");
        row.Add<Rect>([](Rect& rect) { rect.m_size = {400, 90}; });
        row.Add<Label>();
        row.Child("Buy").Add<Rect>([](Rect& rect) { rect.m_size = {100, 50}; }).Add<Button>();
        m_view->m_row = m_world.Instantiate(std::make_shared<const Part>(std::move(row)), &content.GetObject());
        m_view->m_gap = 10;
        m_holder.SetActive(true);
    }
    float GetTop() { return m_view->GetPosition().y; }
    Object& m_holder = m_world.NewObject("Holder", m_canvas);
    RowList* m_view = nullptr;
};

TEST_F(ScrollTest, DragsMoveSlideAndSpringBack) {
    int clicks = 0, starts = 0, ends = 0;
    Button& button = Add<Button>("b", &m_view->m_content->GetObject(), {0, -100}, {300, 100}, Place::Top);
    button.m_onClick.Add(&button, [&] { ++clicks; });
    m_view->m_onDragStart.Add(m_view, [&] { ++starts; });
    m_view->m_onDragEnd.Add(m_view, [&] { ++ends; });
    Frame();
    EXPECT_EQ(GetTop(), 1);

    const Vec2 start = MiddleOf(button);
    m_input.TouchBegan(0, start);
    EXPECT_TRUE(button.IsPressed());
    for (int i = 1; i <= 10; ++i) m_input.TouchMoved(0, start + Vec2(0, i * 10)), Frame();
    EXPECT_FALSE(button.IsPressed()) << "the drag took the finger away";
    EXPECT_NEAR(MiddleOf(button).y, start.y + 80, 1);
    m_input.TouchEnded(0, MiddleOf(button));
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(ends, 1);
    const float released = GetTop();
    for (int i = 0; i < 300; ++i) Frame();
    EXPECT_LT(GetTop(), released - 0.1) << "it slides on";

    m_view->SetPosition({0, 1});
    m_input.TouchBegan(0, start);
    for (int i = 1; i <= 10; ++i) m_input.TouchMoved(0, start - Vec2(0, i * 10)), Frame();
    EXPECT_GT(start.y - MiddleOf(button).y, 10) << "gives way beyond the edge";
    EXPECT_LT(start.y - MiddleOf(button).y, 60);
    m_input.TouchEnded(0, start);
    for (int i = 0; i < 100; ++i) Frame();
    EXPECT_NEAR(MiddleOf(button).y, start.y, 0.1);

    m_view->SetPosition({0, 0}); // the button is out of sight, where no finger reaches it
    EXPECT_FALSE(m_input.IsOverInterface(0));
    Tap(MiddleOf(button));
    EXPECT_EQ(clicks, 0);
    EXPECT_TRUE(m_input.Press("b")) << "scrolls there first";
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, AFlickBetweenTwoPicturesSlidesOn) {
    m_view->SetRowCount(100);
    Frame(0.1);
    const Vec2 start{800, 400};
    m_input.TouchBegan(0, start);
    for (const int way : {40, 80, 120}) m_input.TouchMoved(0, start + Vec2(0, way));
    m_input.TouchEnded(0, start + Vec2(0, 120));
    const float released = m_view->m_content->m_position.y;
    for (int i = 0; i < 30; ++i) Frame(0.1);
    EXPECT_GT(m_view->m_content->m_position.y, released + 200);
}

TEST_F(ScrollTest, TheWheelRollsWhatLiesUnderTheMouse) {
    m_view->SetRowCount(100);
    Frame(0.1);
    m_input.TouchMoved(-1, {800, 400});
    const float top = m_view->m_content->m_position.y;
    m_input.Wheel(-1); // toward the player: to the rows below
    for (int i = 0; i < 30; ++i) Frame(0.1);
    EXPECT_GT(m_view->m_content->m_position.y, top + 100);
}

TEST_F(ScrollTest, OneFingerScrollsWhateverOthersTouch) {
    m_view->SetRowCount(10);
    Frame();
    const Vec2 ground{800, 500}, button{960, 640};
    m_input.TouchBegan(0, ground);
    m_input.TouchBegan(1, button);
    for (int i = 2; i <= 10; ++i) {
        m_input.TouchMoved(0, ground + Vec2(0, i * 10));
        m_input.TouchMoved(1, button + Vec2(0, i * 10));
        if (i == 5) m_input.TouchBegan(2, ground + Vec2(0, 100));
        Frame();
        EXPECT_NEAR(m_view->m_content->m_position.y, i * 10, 1);
    }
    m_input.TouchEnded(1, button);
    m_input.TouchMoved(0, ground + Vec2(0, 120));
    EXPECT_NEAR(m_view->m_content->m_position.y, 120, 1);
}

TEST_F(LayoutTest, AViewFindsItsElementBeforeItsFirstFrame) {
    auto& view = Add<ScrollView>("View", m_canvas, {0, 0}, {1000, 300});
    view.m_isHorizontal = true, view.m_isVertical = false;
    auto& row = Add<Layout>("Row", &view.GetObject(), {0, 0}, {0, 300}, Place::Left);
    row.m_axis = Axis::Row, row.m_fits = true;
    view.m_content = &RectOf(row);
    std::vector<Shape*> elements;
    for (int i = 0; i < 10; ++i) elements.push_back(&Add<Shape>("Element", &row.GetObject(), {0, 0}, {400, 200}));
    view.ScrollTo(RectOf(*elements[5]));
    for (int i = 0; i < 30; ++i) Frame();
    EXPECT_NEAR(MiddleOf(*elements[5]).x, 960, 1);
}

TEST_F(LayoutTest, ABarShowsHowMuchOfARowIsInSight) {
    auto& view = Add<ScrollView>("View", m_canvas, {0, 0}, {1000, 300});
    view.m_isHorizontal = true, view.m_isVertical = false;
    auto& row = Add<Shape>("Row", &view.GetObject(), {0, 0}, {800, 200}, Place::Left);
    view.m_content = &RectOf(row);
    auto& bar = Add<ScrollBar>("Bar", m_canvas, {0, -200}, {1000, 12});
    auto& knob = Add<Shape>("Knob", &bar.GetObject(), {0, 0}, {0, 0}, Place::Fill);
    bar.m_view = &view;
    bar.m_knob = &RectOf(knob);
    Frame();
    EXPECT_FALSE(knob.GetObject().IsActive()) << "all is in sight";

    RectOf(row).m_scale = {2.5f, 2.5f};
    Frame();
    ASSERT_TRUE(knob.GetObject().IsActive());
    EXPECT_EQ(RectOf(knob).GetSize().x, 500);
    Tap(RectOf(bar).GetWorldBox().high - Vec2(1, 6));
    EXPECT_EQ(view.GetPosition().x, 1);
}

TEST_F(ScrollTest, AFewRowsServeMany) {
    int fills = 0;
    m_view->m_fill = [&](Object& row, int index) {
        ++fills;
        row.Get<Label>()->SetText(std::to_string(index));
    };
    const auto shown = [&] {
        std::vector<std::string> rows;
        Object& content = m_view->m_content->GetObject();
        for (std::size_t i = 0; i < content.GetChildCount(); ++i)
            if (content.GetChild(i).IsActiveSelf()) rows.push_back(content.GetChild(i).Get<Label>()->m_text);
        std::ranges::sort(rows);
        return rows;
    };
    m_view->SetRowCount(1000);
    Frame();
    EXPECT_EQ(m_view->m_content->GetSize().y, 99990);
    EXPECT_EQ(shown(), (std::vector<std::string>{"0", "1", "2"}));
    m_view->ShowRow(500);
    EXPECT_EQ(shown(), (std::vector<std::string>{"499", "500", "501"}));
    EXPECT_NEAR(m_view->GetPosition().y, 0.5, 0.01);
    for (int i = 0; i < 999; ++i) m_view->ShowRow(i);
    EXPECT_LE(m_view->m_content->GetObject().GetChildCount(), 7u);
    m_view->ShowRow(500);
    fills = 0;
    Frame();
    EXPECT_EQ(fills, 0) << "only what comes into view is filled";
    m_view->RefreshVisible();
    EXPECT_EQ(fills, 3);
    m_view->SetRowCount(2); // fewer than fit: at the top, and the rest hidden
    Frame();
    EXPECT_EQ(shown(), (std::vector<std::string>{"0", "1"}));
    EXPECT_EQ(GetTop(), 1);

    m_view->m_heightOf = [](int index) { return index == 0 ? 250.0f : 20.0f; };
    m_view->SetRowCount(50);
    EXPECT_EQ(shown(), (std::vector<std::string>{"0", "1", "2"}));
}

TEST_F(LayoutTest, TheRingTurnsAndComesToRest) {
    Object& holder = m_world.NewObject("Holder", m_canvas);
    holder.SetActive(false);
    auto& ring = Add<CircularList>("ring", &holder, {0, 0}, {1200, 300});
    std::vector<Shape*> boxes;
    for (int i = 0; i < 5; ++i) boxes.push_back(&Add<Shape>("box", &ring.GetObject(), {0, 0}, {300, 300}));
    std::vector<int> rests;
    ring.m_onRest.Add(&ring, [&](int box) { rests.push_back(box); });
    holder.SetActive(true);
    Frame();
    EXPECT_EQ(ring.GetDistance(4), -1) << "wraps round";
    ring.Move(-1);
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_EQ(ring.GetCentre(), 4);
    EXPECT_NEAR(MiddleOf(*boxes[4]).x, 960, 0.1);
    EXPECT_EQ(ring.GetObject().GetChild(4).Get<Shape>(), boxes[4]) << "the middle one lies on top";

    m_input.TouchBegan(0, {960, 540});
    for (int i = 1; i <= 20; ++i) m_input.TouchMoved(0, {960 - i * 20, 540}), Frame();
    for (int i = 0; i < 10; ++i) m_input.TouchMoved(0, {560, 540}), Frame();
    m_input.TouchEnded(0, {560, 540});
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_EQ(rests, (std::vector{4, 0}));
}

} // namespace
