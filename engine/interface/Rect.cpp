#include "Rect.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Rect)

namespace {

struct Anchors {
    Vec2 low, high, pivot;
};

constexpr Anchors At(float x, float y) { return {{x, y}, {x, y}, {x, y}}; }

// In the order of Place.
constexpr Anchors Places[] = {
    At(0.5f, 0.5f),
    At(0.5f, 0.5f),
    At(0, 1),
    At(0.5f, 1),
    At(1, 1),
    At(0, 0.5f),
    At(1, 0.5f),
    At(0, 0),
    At(0.5f, 0),
    At(1, 0),
    {{0, 0}, {1, 1}, {0.5f, 0.5f}},
    {{0, 1}, {1, 1}, {0.5f, 1}},
    {{0, 0}, {1, 0}, {0.5f, 0}},
    {{0, 0}, {0, 1}, {0, 0.5f}},
    {{1, 0}, {1, 1}, {1, 0.5f}},
    {{0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}},
};

// The nearest one above; objects without a rectangle are passed over.
const Rect* RectAbove(const Rect& rect) {
    const Object* parent = rect.GetObject().GetParent();
    return parent ? parent->GetInParents<Rect>() : nullptr;
}

Vec2 s_canvasSize{1920, 1080};
float s_pixelsPerUnit = 1;

} // namespace

Vec2 Placing::ToLocal(Vec2 canvasPoint) const {
    const Vec2 offset = canvasPoint - pivot;
    const float area = right.x * up.y - right.y * up.x;
    if (area == 0) return {0, 0}; // scaled to nothing
    return {(offset.x * up.y - offset.y * up.x) / area, (offset.y * right.x - offset.x * right.y) / area};
}

float Placing::Scale() const { return glm::length(up); }

void Rect::SetPlace(Place place) {
    if (place == Place::Free) return;
    const Anchors& anchors = Places[static_cast<int>(place)];
    m_anchorMin = anchors.low;
    m_anchorMax = anchors.high;
    m_pivot = anchors.pivot;
}

Placing Rect::PlaceIn(const Placing& parent) const {
    const Vec2 span = m_anchorMax - m_anchorMin;
    const Vec2 anchor = m_anchorMin + span * m_pivot;
    Placing own;
    own.size = span * parent.size + m_size;
    own.pivotPart = m_pivot;
    own.pivot = parent.ToCanvas((anchor - parent.pivotPart) * parent.size + m_position);
    const float angle = glm::radians(m_angle), c = std::cos(angle), s = std::sin(angle);
    own.right = (parent.right * c + parent.up * s) * m_scale.x;
    own.up = (parent.up * c - parent.right * s) * m_scale.y;
    return own;
}

Placing Rect::GetPlacing() const {
    const Rect* above = RectAbove(*this);
    return PlaceIn(above ? above->GetPlacing() : Canvas::GetPlacing());
}

Vec2 Rect::GetParentSize() const {
    const Rect* above = RectAbove(*this);
    return above ? above->GetSize() : s_canvasSize;
}

Vec2 Rect::GetSize() const {
    const Vec2 span = m_anchorMax - m_anchorMin;
    return span == Vec2(0) ? m_size : span * GetParentSize() + m_size;
}

void Rect::SetSize(Vec2 size) { m_size = size - (m_anchorMax - m_anchorMin) * GetParentSize(); }

void Rect::SetPivot(Vec2 pivot) {
    const Vec2 point = ToWorld((pivot - m_pivot) * GetSize());
    m_pivot = pivot;
    SetWorldPosition(point);
}

Vec2 Rect::GetWorldPosition() const { return GetPlacing().pivot; }

void Rect::SetWorldPosition(Vec2 position) {
    const Rect* above = RectAbove(*this);
    const Placing parent = above ? above->GetPlacing() : Canvas::GetPlacing();
    m_position += parent.ToLocal(position) - parent.ToLocal(PlaceIn(parent).pivot);
}

Box Rect::GetWorldBox() const {
    const Placing placing = GetPlacing();
    const auto [low, high] = placing.LocalBox();
    Box box{placing.ToCanvas(low), placing.ToCanvas(low)};
    for (const Vec2 corner : {Vec2(high.x, low.y), high, Vec2(low.x, high.y)}) {
        const Vec2 point = placing.ToCanvas(corner);
        box.low = {std::min(box.low.x, point.x), std::min(box.low.y, point.y)};
        box.high = {std::max(box.high.x, point.x), std::max(box.high.y, point.y)};
    }
    return box;
}

Vec2 Rect::ToLocal(Vec2 canvasPoint) const { return GetPlacing().ToLocal(canvasPoint); }
Vec2 Rect::ToWorld(Vec2 localPoint) const { return GetPlacing().ToCanvas(localPoint); }

void Rect::SetParent(Object& parent) {
    const Placing before = GetPlacing();
    const Vec2 size = GetSize();
    GetObject().SetParent(&parent);
    const Rect* above = RectAbove(*this);
    const Placing around = above ? above->GetPlacing() : Canvas::GetPlacing();
    const Vec2 right = around.ToLocal(around.pivot + before.right), up = around.ToLocal(around.pivot + before.up);
    m_angle = glm::degrees(std::atan2(right.y, right.x));
    m_scale = {glm::length(right), glm::length(up)};
    SetSize(size);
    SetWorldPosition(before.pivot);
}

float Canvas::Width() { return s_canvasSize.x; }
float Canvas::Height() { return s_canvasSize.y; }
float Canvas::PixelsPerUnit() { return s_pixelsPerUnit; }
Box Canvas::SafeArea() { return {{0, 0}, s_canvasSize}; } // a PC's window has no notch
Placing Canvas::GetPlacing() { return {.size = s_canvasSize}; }

void Canvas::Resize(int pixelsWide, int pixelsHigh) {
    if (pixelsWide <= 0 || pixelsHigh <= 0) return; // minimised
    const float wide = static_cast<float>(pixelsWide), high = static_cast<float>(pixelsHigh);
    s_pixelsPerUnit = std::min(wide / 1920, high / 1080);
    s_canvasSize = Vec2(wide, high) / s_pixelsPerUnit;
}

} // namespace engine
