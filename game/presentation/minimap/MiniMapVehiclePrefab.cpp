#include "MiniMapVehiclePrefab.h"

#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float PlayerSize = 52, OpponentSize = 30; // metres on the ground
constexpr float Rim = 1.35f;                        // how much larger the outer shape is

// A white shape by its opacity at x, y from -1 to 1, y up.
template <class Opacity>
PictureRef MakeShape(Opacity opacity) {
    constexpr int Size = 64;
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x) {
            const auto place = [](int pixel) { return (static_cast<float>(pixel) + 0.5f) / Size * 2 - 1; };
            pixels.push_back(Pack({1, 1, 1, Clamp01(opacity(place(x), -place(y)) * Size / 4)}));
        }
    return MakePicture(Size, Size, pixels);
}

float DiscAt(float x, float y) { return 0.95f - std::hypot(x, y); }

// Its point is up, and a notch below.
float ArrowAt(float x, float y) {
    const float side = (0.92f - y) * 0.42f - std::abs(x), notch = y + 0.85f - (0.72f - std::abs(x)) * 0.6f;
    return std::min(side, notch);
}

Sprite& AddShape(Object& marker, const char* name, const PictureRef& picture, float size, const Colour& colour) {
    Sprite& shape = World::Get().NewObject(name, &marker).Add<Sprite>();
    shape.m_layer = static_cast<int>(Layer::Minimap);
    shape.m_hasShadow = false;
    shape.m_size = {size, size};
    shape.m_material = {.colour = colour, .picture = picture};
    return shape;
}

} // namespace

void MiniMapVehiclePrefab::SetRenderingOrder(int orderIndex) {
    m_outerCircle->m_order = orderIndex;
    m_innerCircle->m_order = orderIndex + 1;
}

MiniMapVehiclePrefab& MakeMiniMapMarker(Object* parent, bool isPlayer) {
    static const PictureRef disc = MakeShape(&DiscAt), arrow = MakeShape(&ArrowAt);
    const PictureRef& picture = isPlayer ? arrow : disc;
    const float size = isPlayer ? PlayerSize : OpponentSize;
    Object& object = World::Get().NewObject("Marker", parent);
    auto& marker = object.Add<MiniMapVehiclePrefab>();
    marker.m_outerCircle = &AddShape(object, "Outer", picture, size * Rim, Hex(0x1A1030));
    marker.m_innerCircle = &AddShape(object, "Inner", picture, size, isPlayer ? Hex(0xFFC629) : Hex(0xFF5A4A));
    return marker;
}
