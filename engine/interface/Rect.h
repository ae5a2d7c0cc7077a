#pragma once
// The place of an interface object: a canvas of 1920 x 1080 units, y up, origin at the lower left,
// widened on the longer side of other windows.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"
#include "engine/core/Names.h"

namespace engine {

// Short names for anchors with a pivot to match; Free leaves the numbers as they are.
NAMED_ENUM(Place, Free, Centre, TopLeft, Top, TopRight, Left, Right, BottomLeft, Bottom, BottomRight, Fill, FillTop,
           FillBottom, FillLeft, FillRight, FillMiddle)

struct Box {
    Vec2 low{0}, high{0};
    Vec2 Size() const { return high - low; }
    Vec2 Centre() const { return (low + high) * 0.5f; }
    bool operator==(const Box&) const = default;
    bool Contains(Vec2 point) const {
        return point.x >= low.x && point.y >= low.y && point.x < high.x && point.y < high.y;
    }
};

// How a rectangle's own units, counted from its pivot, lie on the canvas.
struct Placing {
    Vec2 right{1, 0}, up{0, 1}, pivot{0};
    Vec2 size{0}, pivotPart{0};
    Vec2 ToCanvas(Vec2 local) const { return pivot + right * local.x + up * local.y; }
    Vec2 ToLocal(Vec2 canvasPoint) const;
    Box LocalBox() const { return {-pivotPart * size, (Vec2(1) - pivotPart) * size}; }
    float Scale() const; // of its upright side
};

class Rect : public Component {
public:
    Vec2 m_anchorMin{0.5f}, m_anchorMax{0.5f}; // parts of the parent
    Vec2 m_pivot{0.5f};
    Vec2 m_position{0}; // of the pivot from the anchors
    Vec2 m_size{0};     // added to what the anchors span: with Fill and size 0 it is the parent's
    float m_angle = 0;  // degrees, counter-clockwise
    Vec2 m_scale{1};
    // In a template, place="TopLeft" stands for both anchors and the pivot; min, max and pivot then change single ones.
    template <class Visit, class Self>
    static void VisitFields(Visit& visit, Self& self) {
        Place place = Place::Free;
        visit("place", place);
        self.SetPlace(place);
        visit("min", self.m_anchorMin);
        visit("max", self.m_anchorMax);
        visit("pivot", self.m_pivot);
        visit("at", self.m_position);
        visit("size", self.m_size);
        visit("angle", self.m_angle);
        visit("scale", self.m_scale);
    }

    void SetPlace(Place place); // anchors and pivot
    void SetPivot(Vec2 pivot);  // stays where it is
    Vec2 GetSize() const;       // as laid out, without scale
    void SetSize(Vec2 size);    // with the present anchors
    Vec2 GetParentSize() const;
    Vec2 GetWorldPosition() const; // of the pivot on the canvas
    void SetWorldPosition(Vec2 position);
    Box GetWorldBox() const;              // around its corners on the canvas
    Vec2 ToLocal(Vec2 canvasPoint) const; // from the pivot, in its own units
    Vec2 ToWorld(Vec2 localPoint) const;
    void SetParent(Object& parent); // stays where it is on the canvas
    Placing GetPlacing() const;
    Placing PlaceIn(const Placing& parent) const;
};

struct Canvas {
    static float Width();
    static float Height();
    static Box SafeArea();
    static float PixelsPerUnit();
    static void Resize(int pixelsWide, int pixelsHigh); // called for the window, and by tests
    static Placing GetPlacing();
};
// Lays out now what would be laid out after the late updates.
void ForceLayout(Object& object);

} // namespace engine
