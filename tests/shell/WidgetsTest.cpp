#include "game/content/ImageConverter.h"
#include "game/shell/widgets/RectZoomController.h"

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Layouts.h"
#include "engine/storage/Files.h"
#include "tests/interface/InterfaceTest.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Widgets, TwoFingersZoomAroundThePlaceBetweenThem) {
    Canvas::Resize(1920, 1080);
    World world;
    Object& view = world.NewObject("View");
    view.Add<Rect>().SetPlace(Place::Fill);
    Rect& rect = world.NewObject("Map", &view).Add<Rect>();
    rect.m_size = {1600, 900};
    RectZoomController zoom;
    zoom.m_zoomRect = &rect;
    view.SetActive(false); // until the view has its content
    zoom.m_scrollRect = &view.Add<ScrollView>();
    zoom.m_scrollRect->m_content = &rect;
    view.SetActive(true);

    Input& input = Input::Get();
    input.m_isMultiTouch = true;
    input.ReleaseAll();
    input.EndFrame(), input.EndFrame();
    const Vec2 middle(700, 400);
    const Vec2 grabbed = rect.ToLocal(middle) + rect.m_pivot * rect.GetSize();
    input.TouchBegan(0, middle - Vec2(100, 0));
    input.TouchBegan(1, middle + Vec2(100, 0));
    input.EndFrame();
    input.TouchMoved(0, middle - Vec2(300, 0));
    input.TouchMoved(1, middle + Vec2(300, 0));
    zoom.HandleTouch();
    EXPECT_NEAR(rect.m_scale.x, 1.4f, 0.001f);
    const Vec2 now = rect.ToLocal(middle) + rect.m_pivot * rect.GetSize();
    EXPECT_NEAR(glm::distance(now, grabbed), 0, 0.1f);
    EXPECT_FALSE(zoom.m_scrollRect->m_isVertical);
    input.ReleaseAll();
    input.EndFrame(), input.EndFrame();
    zoom.HandleTouch();
    EXPECT_TRUE(zoom.m_scrollRect->m_isVertical);
}

TEST(Widgets, PortraitsTravelAsText) {
    constexpr int wide = 200, high = 180;
    std::vector<std::uint32_t> pixels(wide * high, 0xFF000000);
    pixels[(high - 168) * wide] = 0xFF0000FF; // the upper left pixel of the portrait
    const std::string text = ImageConverter::SetTextureToByteArray(*MakePicture(wide, high, pixels));
    const PictureRef portrait = ImageConverter::GetTextureFromByteArray(text);
    ASSERT_TRUE(portrait);
    EXPECT_EQ(portrait->width, 168);
    EXPECT_EQ(portrait->pixels.front(), 0xFF0000FF);
    EXPECT_FALSE(ImageConverter::GetTextureFromByteArray("no picture"));
}

using WidgetTest = InterfaceTest;

TEST_F(WidgetTest, ATapBesideAPanelPressesItsCrossWhereItHasOne) {
    SetTemplateFolder(GameFolder() + "assets/templates");
    Object& frame = *m_world.Instantiate(FindTemplate("Widgets/PopupFrame"), m_canvas);
    int closed = 0;
    Object& cross = *frame.Find("Panel/Close");
    cross.Get<Button>()->m_onClick.Add(&cross, [&closed] { ++closed; });
    const Vec2 beside(40, 40), panel = MiddleOf(*frame.Find("Panel")->Get<Rect>());
    Frame();
    Tap(beside);
    EXPECT_EQ(closed, 0) << "the finger meant what was there before the panel";
    for (int i = 0; i < 50; ++i) Frame();
    Tap(panel);
    EXPECT_EQ(closed, 0);
    Tap(beside);
    EXPECT_EQ(closed, 1);
    cross.SetActive(false);
    Tap(beside);
    EXPECT_EQ(closed, 1);
}
