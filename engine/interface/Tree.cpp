/*
 * Decides which canvases are drawn, in what order, and which object lies on top at a point.
 * Enabled canvases enter a shared list, which FindCanvases filters and sorts from the lowest up.
 * The hit test goes through that result backwards, and through the children of each object
 * backwards too, so the topmost candidate is met first.
 */
#include "Tree.h"

#include "Layouts.h"
#include "Theme.h"
#include "engine/core/Object.h"

#include <algorithm>

namespace engine {

namespace {

std::vector<CanvasLayer*>& LiveCanvases() {
    static std::vector<CanvasLayer*> canvases;
    return canvases;
}

template <class T>
T* FindEnabled(const Object& object) {
    for (T* found : object.GetAll<T>())
        if (found->IsEnabled()) return found;
    return nullptr;
}

// An object that fails this lets the touch through to what lies behind it.
bool IsTarget(const Object& object) {
    if (FindEnabled<Control>(object)) return true;
    if (const Label* label = object.Get<Label>(); label && !label->m_onLink.IsEmpty()) return true;
    const auto graphics = object.GetAll<Graphic>();
    return std::ranges::any_of(graphics,
                               [](const Graphic* graphic) { return graphic->m_isTarget && graphic->IsEnabled(); });
}

bool Covers(const Object& object, const Placing& placing, Vec2 point) {
    const Vec2 local = placing.ToLocal(point);
    const Box box = placing.LocalBox();
    if (!box.Contains(local)) return false;
    const Shape* shape = object.Get<Shape>();
    if (!shape || !Theme::Get().FindLook(shape->m_look).isDisc) return true;
    // Scaled to -1..1 on both axes, so a disc in an oblong box is an ellipse. In a box of 200 by
    // 100, a point 80 right of and 40 below the centre gives 0.64 + 0.64 = 1.28 and misses.
    const Vec2 part = (local - box.Centre()) / (box.Size() * 0.5f);
    return part.x * part.x + part.y * part.y <= 1;
}

Object* FindTopmost(Object& object, const Placing& parent, Vec2 point) {
    if (!object.IsActiveSelf()) return nullptr;
    const Group* group = object.Get<Group>();
    // Takes the whole branch out of the search, not just this object.
    if (group && !group->m_blocksTouches) return nullptr;
    const Rect* rect = object.Get<Rect>();
    // Without a Rect an object cannot be hit itself, but its children are placed as if they hung
    // on its parent.
    const Placing placing = rect ? rect->PlaceIn(parent) : parent;
    const bool isInside = Covers(object, placing, point);
    // Children may stick out of their parent, so a miss ends the search here only if they are
    // clipped.
    if (!isInside && ClipsItsChildren(object)) return nullptr;
    for (std::size_t i = object.GetChildCount(); i-- > 0;) {
        Object& child = object.GetChild(i);
        // It has its own entry in FindCanvases and its own turn there.
        if (IsDrawnApart(child)) continue;
        if (Object* found = FindTopmost(child, placing, point)) return found;
    }
    return rect && isInside && IsTarget(object) ? &object : nullptr;
}

} // namespace

bool CanvasLayer::IsInAnother() const {
    const Object* parent = GetObject().GetParent();
    return parent && parent->GetInParents<CanvasLayer>();
}
void CanvasLayer::OnEnable() { LiveCanvases().push_back(this); }
void CanvasLayer::OnDisable() { std::erase(LiveCanvases(), this); }

bool IsDrawnApart(const Object& object) {
    const CanvasLayer* canvas = object.Get<CanvasLayer>();
    return canvas && canvas->m_order != 0;
}

bool ClipsItsChildren(const Object& object) {
    const Group* group = object.Get<Group>();
    return (group && group->m_clips) || object.Get<ScrollView>();
}

std::vector<CanvasLayer*> FindCanvases() {
    std::vector<CanvasLayer*> canvases;
    for (CanvasLayer* canvas : LiveCanvases())
        if (canvas->m_order != 0 || !canvas->IsInAnother()) canvases.push_back(canvas);
    std::ranges::stable_sort(canvases, [](const CanvasLayer* a, const CanvasLayer* b) {
        if (a->m_order != b->m_order) return a->m_order < b->m_order;
        return a->GetObject().IsBefore(b->GetObject());
    });
    const auto cover = std::ranges::find_if(canvases.rbegin(), canvases.rend(), &CanvasLayer::m_covers);
    // Drops all below the highest canvas that covers. Of A, B, C and D with B and C covering, C
    // and D remain; the base of a reverse iterator lies one past its element, hence the -1.
    if (cover != canvases.rend()) canvases.erase(canvases.begin(), cover.base() - 1);
    return canvases;
}

Hit FindTopmost(Vec2 point) {
    const std::vector<CanvasLayer*> canvases = FindCanvases();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        Object& top = (*canvas)->GetObject();
        const Object* above = top.GetParent();
        // A nested canvas is placed in the nearest Rect around it, as it would be when reached
        // from its parent.
        const Rect* around = above ? above->GetInParents<Rect>() : nullptr;
        Object* found = FindTopmost(top, around ? around->GetPlacing() : Canvas::GetPlacing(), point);
        if (!found) continue;
        for (const Object* object = found; object; object = object->GetParent())
            if (Control* control = FindEnabled<Control>(*object)) return {found, control};
        // Even without a control the object stops the touch from reaching lower canvases.
        return {found, nullptr};
    }
    return {};
}

} // namespace engine
