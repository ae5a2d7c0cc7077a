#include "Layouts.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(CircularList)

void CircularList::OnCreate() {
    if (m_boxes.empty())
        for (std::size_t i = 0; i < GetObject().GetChildCount(); ++i)
            if (Rect* box = GetObject().GetChild(i).Get<Rect>()) m_boxes.push_back(box);
    Arrange();
}

int CircularList::GetCentre() const {
    const int count = static_cast<int>(m_boxes.size());
    if (count == 0) return -1;
    const int turn = static_cast<int>(std::lround(m_turn)) % count;
    return turn < 0 ? turn + count : turn;
}

float CircularList::GetDistance(int box) const {
    const float count = static_cast<float>(m_boxes.size());
    return count == 0 ? 0 : std::remainder(static_cast<float>(box) - m_turn, count);
}

void CircularList::Move(int steps) {
    m_target += static_cast<float>(steps);
    m_isMoving = true;
}

bool CircularList::TakesDrag(Vec2 change) const { return std::abs(change.x) > std::abs(change.y); }

void CircularList::PointerDown(Vec2 point) {
    m_lastX = point.x;
    m_speed = 0;
    Control::PointerDown(point);
}

void CircularList::PointerMoved(Vec2 point) {
    const float change = (m_lastX - point.x) / m_step;
    m_lastX = point.x;
    m_turn += change;
    m_speed = std::lerp(m_speed, change / std::max(GetWorld().m_frameSeconds, 0.005f), 0.5f);
    m_isMoving = m_isDragged = true;
    Arrange();
}

// A flick goes on to the next box at least.
void CircularList::PointerUp(Vec2 point, bool isClick) {
    if (std::exchange(m_isDragged, false)) m_target = std::round(m_turn + std::clamp(m_speed * 0.15f, -2.0f, 2.0f));
    Control::PointerUp(point, isClick);
}

void CircularList::OnFrame() {
    if (!m_isMoving || m_isDragged) return;
    m_turn = std::lerp(m_target, m_turn, std::exp(-10 * GetWorld().m_frameSeconds));
    if (std::abs(m_turn - m_target) < 0.002f) {
        m_turn = m_target = static_cast<float>(GetCentre());
        m_isMoving = false;
    }
    Arrange();
    if (!m_isMoving) GetWorld().Guard(this, "coming to rest", [this] { m_onRest.Raise(GetCentre()); });
}

void CircularList::Arrange() {
    std::vector<int> order; // the outermost lies lowest
    for (int i = 0; i < static_cast<int>(m_boxes.size()); ++i) {
        const Ref<Rect>& box = m_boxes[static_cast<std::size_t>(i)];
        if (!box) continue;
        const float distance = GetDistance(i);
        box->m_position.x = distance * m_step;
        box->m_scale = Vec2(std::pow(m_sideScale, std::min(std::abs(distance), 2.0f)));
        order.push_back(i);
    }
    std::ranges::stable_sort(order,
                             [this](int a, int b) { return std::abs(GetDistance(a)) > std::abs(GetDistance(b)); });
    if (order == std::exchange(m_order, order)) return;
    for (const int i : order) m_boxes[static_cast<std::size_t>(i)]->GetObject().SetSiblingIndex(m_boxes.size());
}

} // namespace engine
