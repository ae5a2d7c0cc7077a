#include "UIFTUEMainMenu.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Theme.h"
#include "engine/interface/Tween.h"

#include <cmath>
#include <tuple>

using namespace engine;

REGISTER_COMPONENT(UIFTUEMainMenu)

namespace {

// The menu's screens and its top bar lie below 28; popups have a canvas of their own.
constexpr int AboveScreens = 28, Popups = 100;

int GetOrder(const Control& control) {
    const auto* canvas = control.GetObject().GetInParents<CanvasLayer>();
    return canvas && canvas->m_order >= Popups ? Popups + 1 : AboveScreens;
}

} // namespace

void UIFTUEMainMenu::ShowFTUE(Control& control, eArrowDirection direction) {
    RemoveExtra();
    const int order = GetOrder(control);
    m_temp = &control;
    m_temp->m_onClick.Add(this, &UIFTUEMainMenu::Press);
    m_lift = &control.GetObject().Add<CanvasLayer>();
    m_lift->m_order = order + 1;
    m_veil->m_order = order;
    m_layerAbove->m_order = order + 2;
    m_direction = direction;
    m_time = 0;
    GetObject().SetActive(true);
    Tween::Cancel(GetObject());
    Tween::Alpha(GetObject(), 0, 0);
    Tween::Alpha(GetObject(), 1, 0.3);
    OnLateFrame();
}

void UIFTUEMainMenu::RemoveExtra() { GetObject().SetActive(false); }

void UIFTUEMainMenu::OnDisable() {
    if (m_temp) m_temp->m_onClick.Remove(this, &UIFTUEMainMenu::Press);
    if (m_lift) GetWorld().Destroy(m_lift.Get());
    m_temp = nullptr;
}

void UIFTUEMainMenu::Press() {
    RemoveExtra();
    m_onPressed.Raise();
}

void UIFTUEMainMenu::OnLateFrame() {
    m_time += GetWorld().m_frameSeconds;
    if (!m_temp) return;
    SetArrow();
    SetRing();
}

// Follows the control, which may still be moving, and bounces at its corner.
void UIFTUEMainMenu::SetArrow() {
    constexpr Vec2 Away{0.03f, 0.05f}; // parts of the canvas
    constexpr float Knock = 26, KnocksASecond = 1.1f;
    const Box box = m_temp->GetObject().Get<Rect>()->GetWorldBox();
    const auto place = [&](bool isRight, bool isTop) {
        const Vec2 side{isRight ? 1 : -1, isTop ? 1 : -1};
        const Vec2 corner{isRight ? box.high.x : box.low.x, isTop ? box.high.y : box.low.y};
        return std::pair(corner + side * Away * Vec2(Canvas::Width(), Canvas::Height()), side);
    };
    const bool isRight = m_direction == eArrowDirection::topRight || m_direction == eArrowDirection::bottomRight;
    const bool isTop = m_direction == eArrowDirection::topLeft || m_direction == eArrowDirection::topRight;
    auto [point, side] = place(isRight, isTop);
    const float margin = m_arrow->GetSize().y / 2;
    const bool isOutX = point.x < margin || point.x > Canvas::Width() - margin;
    const bool isOutY = point.y < margin || point.y > Canvas::Height() - margin;
    std::tie(point, side) = place(isRight != isOutX, isTop != isOutY);

    const float part = static_cast<float>(std::abs(std::sin(m_time * KnocksASecond * HalfTurn)));
    m_arrow->SetWorldPosition(point + side * Knock * part);
    m_arrow->m_angle = side.x * (side.y > 0 ? 135.0f : 45.0f); // the picture points up
}

void UIFTUEMainMenu::SetRing() {
    constexpr float Reach = 70, WavesASecond = 0.9f;
    const float part = static_cast<float>(std::fmod(m_time * WavesASecond, 1.0));
    const Box box = m_temp->GetObject().Get<Rect>()->GetWorldBox();
    const Shape* face = m_temp->GetObject().Get<Shape>();
    const bool isLeaning = face && Theme::Get().FindLook(face->m_look).slant > 0;
    m_ring->m_look = isLeaning ? "chosenFrameLeaning" : "chosenFrame";
    m_ring->m_colour.a = 1 - part;
    Rect& ring = *m_ring->GetObject().Get<Rect>();
    ring.SetWorldPosition(box.Centre());
    ring.SetSize(box.Size() + Vec2(Reach * part));
}
