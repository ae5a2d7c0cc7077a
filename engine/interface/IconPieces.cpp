/*
 * Turns one line of text into polygons of an icon. AddIconPieces reads the name and the numbers;
 * tone and colour only change the brush, while the other names are looked up in a table of kinds,
 * whose functions turn the numbers into outlines. Each outline joins the shape with the brush's
 * present tone and paint, so the lines of an icon must come in order and share one brush.
 */
#include "IconPieces.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <cmath>
#include <sstream>
#include <stdexcept>

namespace engine {

namespace {

using Numbers = std::vector<float>;
using Points = std::vector<Vec2>;
using Pieces = std::vector<Points>;

constexpr float RingOverlap = 0.3f; // of a ring's piece, under the next one: or soft edges would show between them

// Degrees run clockwise from the top with y down: 0 gives (0, -radius) and 90 gives (radius, 0).
Vec2 Turn(float degrees, float radius) {
    const float angle = glm::radians(degrees);
    return {std::sin(angle) * radius, -std::cos(angle) * radius};
}

// Returns steps + 1 points, both ends included.
std::vector<Vec2> Arc(Vec2 centre, float radius, float from, float to, int steps) {
    std::vector<Vec2> points;
    for (int i = 0; i <= steps; ++i)
        points.push_back(centre + Turn(std::lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)), radius));
    return points;
}

void AddPolygon(const Numbers& n, Pieces& pieces) {
    auto& piece = pieces.emplace_back();
    // Takes the numbers in pairs; a last one without a partner is left out.
    for (std::size_t i = 0; i + 1 < n.size(); i += 2) piece.push_back({n[i], n[i + 1]});
}

void AddBar(const Numbers& n, Pieces& pieces) {
    const float radius = n.size() > 4 ? n[4] : 0;
    if (radius <= 0) return pieces.push_back({{n[0], n[1]}, {n[2], n[1]}, {n[2], n[3]}, {n[0], n[3]}});
    auto& piece = pieces.emplace_back();
    // Centres of the rounded corners, clockwise from the upper right, because the first quarter
    // runs from up to right. Each quarter has five points, twenty in all.
    const Vec2 corners[] = {{n[2] - radius, n[1] + radius},
                            {n[2] - radius, n[3] - radius},
                            {n[0] + radius, n[3] - radius},
                            {n[0] + radius, n[1] + radius}};
    for (int i = 0; i < 4; ++i)
        for (const Vec2 point : Arc(corners[i], radius, static_cast<float>(i) * 90, static_cast<float>(i) * 90 + 90, 4))
            piece.push_back(point);
}

void AddRound(const Numbers& n, Pieces& pieces) {
    pieces.push_back(Arc({n[0], n[1]}, n[2], 0, 360, 36));
    pieces.back().pop_back(); // the first point again
}

void AddRing(const Numbers& n, Pieces& pieces) {
    const Vec2 centre{n[0], n[1]};
    // Both angles are needed: with five numbers the fifth is ignored and the ring is whole.
    const float from = n.size() > 5 ? n[4] : 0, to = n.size() > 5 ? n[5] : 360;
    // Pieces of about 5 degrees, at least one: a whole ring has 72, and 12 degrees give two of 6.
    const int steps = std::max(1, static_cast<int>(std::abs(to - from) / 5));
    // Makes the overlap that part of the lengthened piece, not of the step: 5 degrees get 2.14
    // more, and 2.14 / 7.14 is 0.3.
    const float step = (to - from) / static_cast<float>(steps), overlap = step * RingOverlap / (1 - RingOverlap);
    for (int i = 0; i < steps; ++i) {
        const float start = from + step * static_cast<float>(i),
                    end = start + step + (i + 1 < steps || to - from >= 360 ? overlap : 0);
        pieces.push_back({centre + Turn(start, n[2]), centre + Turn(start, n[3]), centre + Turn(end, n[3]),
                          centre + Turn(end, n[2])});
    }
}

void AddStar(const Numbers& n, Pieces& pieces) {
    const Vec2 centre{n[0], n[1]};
    const float step = 360 / n[4];
    Points core;
    // Stops short of 360, or rounding in the sum of steps could add a point on top of the first.
    // Five points lie at 0, 72, 144, 216 and 288, with the notches 36 degrees to either side.
    for (float angle = 0; angle < 359; angle += step) {
        pieces.push_back({centre, centre + Turn(angle - step / 2, n[2]), centre + Turn(angle, n[3]),
                          centre + Turn(angle + step / 2, n[2])});
        core.push_back(centre + Turn(angle + step / 2, n[2]));
    }
    pieces.push_back(std::move(core)); // hides where the points meet
}

void AddLine(const Numbers& n, Pieces& pieces) {
    const float half = n[0] / 2;
    // Each pair of neighbouring points makes its own piece, and the round ends fill the joints
    // between them. Seven numbers hold a width and three points, so two pieces.
    for (std::size_t i = 1; i + 3 < n.size(); i += 2) {
        const Vec2 from{n[i], n[i + 1]}, to{n[i + 2], n[i + 3]}, way = to - from;
        // Clockwise from up, as Turn counts: a way to the right gives 90. The first half circle
        // bulges ahead of the end, the second behind the start.
        const float angle = glm::degrees(std::atan2(way.x, -way.y));
        auto piece = Arc(to, half, angle - 90, angle + 90, 6);
        for (const Vec2 point : Arc(from, half, angle + 90, angle + 270, 6)) piece.push_back(point);
        pieces.push_back(std::move(piece));
    }
}

// The limits count numbers, not points. They are checked before add is called, so the functions
// may read their least count without a test.
struct Kind {
    const char* name;
    std::size_t least, most;
    void (*add)(const Numbers&, Pieces&);
};
constexpr Kind Kinds[] = {{"poly", 6, 64, AddPolygon}, {"bar", 4, 5, AddBar},   {"round", 3, 3, AddRound},
                          {"ring", 4, 6, AddRing},     {"star", 5, 5, AddStar}, {"line", 5, 64, AddLine}};

void SetPaint(const std::string& colour, IconPiece& brush) {
    // Alpha 0 stands for no colour of its own, and "none" leaves it so.
    brush.paint = {1, 1, 1, 0};
    if (colour != "none" && !FindColour(colour, brush.paint)) throw std::runtime_error("no colour is called " + colour);
}

} // namespace

// An empty line throws too, so the caller must leave such lines out.
void AddIconPieces(const std::string& line, IconShape& shape, IconPiece& brush) {
    std::istringstream words(line);
    std::string name, colour;
    words >> name;
    if (name == "colour" && words >> colour) return SetPaint(colour, brush);
    Numbers numbers;
    for (float number = 0; words >> number;) numbers.push_back(number);
    // Reading stops at the end or at the first word that is no number; only the end is accepted.
    if (!words.eof()) throw std::runtime_error("\"" + line + "\" holds something that is no number");
    if (name == "tone" && numbers.size() == 1) {
        brush.tone = numbers[0];
        return;
    }
    for (const Kind& kind : Kinds) {
        if (name != kind.name) continue;
        if (numbers.size() < kind.least || numbers.size() > kind.most)
            throw std::runtime_error("\"" + line + "\" has a wrong count of numbers");
        // All checks are done by now, so a line that throws adds nothing to the shape.
        Pieces pieces;
        kind.add(numbers, pieces);
        for (Points& points : pieces)
            shape.push_back({std::move(points), brush.tone, brush.paint, kind.add == AddRing ? RingOverlap : 0});
        return;
    }
    throw std::runtime_error("\"" + line + "\" is no known piece");
}

} // namespace engine
