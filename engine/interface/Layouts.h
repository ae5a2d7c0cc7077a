#pragma once
// Containers: they place their active children, scroll them, or reuse a few for many rows.
#include "Elements.h"

namespace engine {

NAMED_ENUM(Axis, Row, Column, Grid)

// Children that fill it in both directions are left as they are: grounds and frames.
class Layout : public Component {
public:
    Axis m_axis = Axis::Column;
    Vec2 m_gap{16};
    Vec2 m_padding{0};
    Vec2 m_cell{0};    // of a grid
    int m_columns = 0; // of a grid; 0 = as many as fit, at least one
    Align m_align = Align::Centre;
    bool m_fits = false;      // takes the size of its content
    bool m_stretches = false; // children as wide (column) or high (row) as it
    FIELDS(("axis", m_axis), ("gap", m_gap), ("padding", m_padding), ("cell", m_cell), ("columns", m_columns),
           ("align", m_align), ("fits", m_fits), ("stretches", m_stretches))
};

// Clips what lies outside and moves its content with the finger.
class ScrollView : public Control {
public:
    Ref<Rect> m_content;
    bool m_isHorizontal = false, m_isVertical = true;
    Vec2 m_velocity{0};
    Event<Vec2> m_onScroll; // the normalised position
    Event<> m_onDragStart, m_onDragEnd;
    Vec2 GetPosition() const; // 0..1, y 1 = top
    void SetPosition(Vec2 position);
    void ScrollTo(const Rect& child, float seconds = 0.3f);
    MORE_FIELDS(Control, ("content", m_content), ("horizontal", m_isHorizontal), ("vertical", m_isVertical),
                ("scroll", m_onScroll))
    void OnEnable() override;
    void OnLateFrame() override;
    void PointerDown(Vec2 point) override;
    void PointerMoved(Vec2 point) override;
    void PointerUp(Vec2 point, bool isClick) override;
    bool TakesDrag(Vec2 change) const override;
    void Roll(float steps); // of the mouse wheel
    bool IsDragged() const { return m_isDragged; }

protected:
    void Shift(Vec2 change);          // moves the content and raises m_onScroll
    Vec2 GetOffset() const;           // of the content's lower left corner from the view's
    Vec2 FindRest(Vec2 offset) const; // where the content comes to rest from there
    void StopSlide() { m_slideSeconds = 0; }

private:
    Vec2 GetHidden() const; // how much larger the content is; below 0 where it is smaller
    void Coast(float seconds);

    Vec2 m_last{0}, m_moved{0};
    Vec2 m_slide{0}; // what ScrollTo still has to move
    float m_slideSeconds = 0;
    bool m_isDragged = false, m_isNew = true;
};

class ScrollBar : public Control {
public:
    Maybe<ScrollView> m_view; // the one around it when none is named
    Ref<Rect> m_knob;
    MORE_FIELDS(Control, ("view", m_view), ("knob", m_knob))
    void PointerDown(Vec2 point) override;
    void PointerMoved(Vec2 point) override;
    bool TakesDrag(Vec2) const override { return true; }
    void OnEnable() override;
    void OnLateFrame() override;
};

// Many rows through a few objects: asks for heights and fills a recycled row by its index. A horizontal one
// has columns; their widths are the "heights".
class RowList : public ScrollView {
public:
    Ref<Object> m_row; // below the content; copied as often as rows show
    float m_gap = 16;
    std::function<float(int)> m_heightOf; // none: the row's own
    std::function<void(Object&, int)> m_fill;
    void SetRowCount(int count); // keeps the place where it can
    void RefreshVisible();
    void ShowRow(int index);
    MORE_FIELDS(ScrollView, ("row", m_row), ("gap", m_gap))
    void OnLateFrame() override;

private:
    struct Row {
        int index = -1; // -1 = free for use
        Ref<Object> object;
    };
    float HeightOf(int index) const;
    void Show(bool fillsAll);
    void Place(Object& object, int index) const;
    Object& Take(int index);
    int m_count = 0;
    std::vector<float> m_starts; // of each row from the first one's start, and the end
    std::vector<Row> m_rows;
};

// A fixed ring of boxes: dragged by steps, wrapping round, settling on the nearest.
class CircularList : public Control {
public:
    std::vector<Ref<Rect>> m_boxes; // all children when empty
    float m_step = 400;
    float m_sideScale = 0.7f; // of a box one step from the centre
    Event<int> m_onRest;
    void Move(int steps);
    int GetCentre() const;
    float GetDistance(int box) const; // steps from the centre, signed
    MORE_FIELDS(Control, ("step", m_step), ("sideScale", m_sideScale))
    void PointerDown(Vec2 point) override;
    void PointerMoved(Vec2 point) override;
    void PointerUp(Vec2 point, bool isClick) override;
    bool TakesDrag(Vec2 change) const override;
    void OnFrame() override;
    void OnCreate() override;

private:
    void Arrange();
    float m_turn = 0, m_target = 0, m_lastX = 0, m_speed = 0; // in steps
    bool m_isMoving = false, m_isDragged = false;
    std::vector<int> m_order; // in which the boxes are drawn
};

} // namespace engine
