#include "ScrollSnapRect.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Layouts.h"

#include <algorithm>
#include <cmath>

using namespace engine;

REGISTER_COMPONENT(ScrollSnapRect)

namespace {
constexpr float FastestCatch = 2000; // units a second; a faster list scrolls on
constexpr float Pull = 10;           // a second
constexpr float Arrived = 1;         // unit
} // namespace

void ScrollSnapRect::OnEnable() {
    m_view = GetObject().Get<ScrollView>();
    SetValue();
}

int ScrollSnapRect::GetCount() const { return static_cast<int>(m_view->m_content->GetObject().GetChildCount()); }

// The content is so wide that the first and the last element can be centred, too.
void ScrollSnapRect::SetValue() {
    Rect& content = *m_view->m_content;
    const float wide = GetObject().Get<Rect>()->GetSize().x;
    content.SetPlace(Place::FillLeft);
    content.m_size.x = wide + DistanceBetweenElements * static_cast<float>(std::max(GetCount() - 1, 0));
    for (int i = 0; i < GetCount(); ++i) {
        Rect* element = content.GetObject().GetChild(static_cast<std::size_t>(i)).Get<Rect>();
        if (!element) continue;
        element->m_anchorMin.x = element->m_anchorMax.x = 0;
        element->m_pivot.x = 0.5f;
        element->m_position.x = wide / 2 + DistanceBetweenElements * static_cast<float>(i);
    }
}

int ScrollSnapRect::GetCentre() const {
    const float steps = -m_view->m_content->m_position.x / std::max(DistanceBetweenElements, 1.0f);
    return std::clamp(static_cast<int>(std::round(steps)), 0, std::max(GetCount() - 1, 0));
}

void ScrollSnapRect::CenterSpecificElement(int index) { m_wanted = std::clamp(index, 0, std::max(GetCount() - 1, 0)); }
void ScrollSnapRect::LastElementInCenter() { CenterSpecificElement(GetCount() - 1); }

void ScrollSnapRect::OnLateFrame() {
    Scale();
    if (m_view->IsPressed()) m_wanted = -1;
    if (m_view->IsPressed() || std::abs(m_view->m_velocity.x) > FastestCatch) return;
    m_view->m_velocity.x = 0;
    float& place = m_view->m_content->m_position.x;
    const float aim = -DistanceBetweenElements * static_cast<float>(m_wanted < 0 ? GetCentre() : m_wanted);
    place = Lerp(place, aim, Pull * GetWorld().m_frameSeconds);
    if (std::abs(place - aim) < Arrived) m_wanted = -1;
}

void ScrollSnapRect::Scale() const {
    const Object& content = m_view->m_content->GetObject();
    const int count = GetCount();
    for (int i = 0; i < count; ++i) {
        Rect* element = content.GetChild(static_cast<std::size_t>(i)).Get<Rect>();
        const float way =
            std::abs(m_view->m_content->m_position.x / std::max(DistanceBetweenElements, 1.0f) + static_cast<float>(i));
        const float smaller = scaleFactor * way / static_cast<float>(count) * static_cast<float>(count / 2);
        if (element) element->m_scale = Vec2(std::max(0.0f, 1 - smaller));
    }
}
