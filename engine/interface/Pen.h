#pragma once
// Builds the triangles of flat things with soft edges. Pixels, x right, y down.
#include "Theme.h"
#include "engine/graphics/Picture.h"

#include <imgui.h>

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

// A graphic's triangles, counted from its rectangle's upper left corner. Kept until its key changes.
struct FlatMesh {
    std::vector<ImDrawVert> vertices;
    std::vector<ImDrawIdx> indices;
    std::uint64_t texture = 0; // 0 = the letters' sheet, which has a white spot for plain colours
    PictureRef picture;        // the texture's: kept, so that no other gets its address, which is part of the key
    std::uint64_t key = 0;
    float scale = 0, lastScale = 0; // pixels per unit: made for, and drawn with
    int rest = 0;                   // frames without a change
    int round = 0;                  // the sheet's m_round when it was put there
};

// How a graphic is drawn just now.
struct Manner {
    Vec2 size{0};    // units
    float scale = 1; // pixels per unit
    float open = 1;  // how much of a button's lip is seen
    bool isDisabled = false;
};

Colour Toned(const Colour& colour, float tone); // -1 is ink, 1 is white

struct Gradient {
    Colour from, to;
    float low = 0, high = 1;
    bool isSideways = false;
    Colour At(Vec2 point) const { return Lerp(from, to, ((isSideways ? point.x : point.y) - low) / (high - low)); }
};

enum class FillKind : int;

// A rectangle with round corners whose top leans to the right.
struct RoundBox {
    Vec2 low, high;
    float radius = 0;
    float slant = 0;                       // pixels right for each pixel up
    float detail = 1;                      // of the corners
    void CutTo(FillKind kind, float fill); // the part of a bar that is full
    // All insets give equally many points, clockwise from the top right corner; the i-th from both ends are level.
    std::vector<Vec2> Outline(float inset) const;
};

class Pen {
public:
    explicit Pen(FlatMesh& mesh);

    void Polygon(std::span<const Vec2> points, const Colour& colour, bool isSoft = true); // convex
    void Line(std::span<const Vec2> points, float width, bool isClosed, const Colour& colour);
    // A shade is the icon's outline in one colour, some pixels lower.
    void Icon(const IconShape& icon, Vec2 centre, float radius, float degrees, const Colour& colour, float shade = 0);
    // Level by level from outside to inside, colours running into one another; the last is filled.
    struct Level {
        float inset;
        Gradient colour;
        float alpha = 1;
    };
    void Box(const RoundBox& box, std::span<const Level> levels, bool isFilled = true);
    // Between two rows of equally many points.
    void Strip(std::span<const Vec2> a, const Gradient& colourA, float alphaA, std::span<const Vec2> b,
               const Gradient& colourB, float alphaB);
    // Corners clockwise from the upper left.
    void Quad(const Vec2 (&corners)[4], Vec2 uvLow, Vec2 uvHigh, const Colour& top, const Colour& bottom);
    std::size_t Add(Vec2 point, Vec2 uv, std::uint32_t colour);
    void Triangle(std::size_t a, std::size_t b, std::size_t c);

private:
    std::size_t Add(Vec2 point, const Colour& colour) { return Add(point, m_white, Pack(colour)); }
    FlatMesh& m_mesh;
    Vec2 m_white;
};

} // namespace engine
