// The horizon: two rows of ridges or roofs far behind the land.
#include "MeshPart.h"
#include "TrackDresser.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float Foot = -60;                 // metres: the land may end on a slope
constexpr float Distances[] = {1280, 1100}; // of the rows: before the sky, behind all land

struct Outline {
    const char* name;
    float lowest, highest;   // metres
    float narrowest, widest; // of a top, in degrees
    float slope;             // degrees from its foot to its top
    float gap, ground;       // degrees between two at most; metres there
};
constexpr Outline Outlines[] = {{"mesas", 45, 120, 2.5f, 11, 1.1f, 9, 16},
                                {"dunes", 14, 42, 1, 4, 9, 6, 8},
                                {"towers", 40, 210, 1.2f, 3.4f, 0.02f, 1.2f, 24}};

// Moves with the camera: like the sky, it never comes nearer.
class FarView : public Component {
public:
    void OnLateFrame() override {
        if (const Camera* eye = Camera::Main()) {
            const Vec3 place = eye->GetObject().GetWorldPose().position;
            GetObject().m_local.position = {place.x, 0, place.z};
        }
    }
    bool IsForShow() const override { return true; }
};

} // namespace

void TrackDresser::AddSkyline(Part& life) {
    const Outline* found = std::ranges::find(Outlines, m_look.skyline, &Outline::name);
    if (found == std::end(Outlines)) return;
    const Outline& outline = *found;
    Part& skyline = life.Child("Skyline");
    skyline.Add<FarView>();
    MeshBuilder mesh;
    for (const float distance : Distances) {
        std::vector<Vec2> tops; // degrees, metres
        const float size = distance / Distances[1];
        for (float angle = 0; angle < 360;) {
            const float height = Chance(outline.lowest, outline.highest) * size,
                        width = Chance(outline.narrowest, outline.widest);
            tops.push_back({angle, outline.ground * size});
            tops.push_back({angle += outline.slope, height});
            tops.push_back({angle += width, height * Chance(0.94f, 1)});
            tops.push_back({angle += outline.slope, outline.ground * size});
            angle += Chance(0, outline.gap);
        }
        tops.push_back(tops.front() + Vec2(std::max(360.0f, tops.back().x), 0));
        const Paint paint{ReadColour(m_look.rock.front()), 0};
        mesh.AddNet(
            2, static_cast<int>(tops.size()),
            [&](int row, int column) {
                const Vec2 top = tops[static_cast<std::size_t>(column)];
                return m_centre * Vec3(0, 1, 0) + AngleAxis(top.x, {0, 1, 0}) * Vec3(0, row ? top.y : Foot, distance);
            },
            [&](int, int) { return paint; }, false);
    }
    AddMesh(skyline, "Rows", mesh.Build("matt"), false);
}
