#include "TrackDresser.h"

#include "LookFile.h"
#include "MoodLook.h"

#include <glm/geometric.hpp>

#include <cmath>

using namespace engine;

namespace {

constexpr float RegionSize = 130;

struct BatchKind {
    const char* surface;
    bool hasShadow;
    float farDistance; // of its region's middle
};
const BatchKind Kinds[] = {{"ground", false, 1e9f}, {"matt", true, 1e9f},  {"matt", false, 1e9f},
                           {"matt", false, 95},     {"sign", false, 1e9f}, {"glow", false, 1e9f}};

void AddMesh(Part& parent, const std::string& name, const MeshRef& near, const MeshRef& far, const BatchKind& kind,
             const PictureRef& signs) {
    parent.Child(name).Add<MeshRenderer>([near, far, kind, signs](MeshRenderer& renderer) {
        renderer.SetMesh(near, far, kind.farDistance);
        renderer.m_hasShadow = kind.hasShadow;
        if (near->surface == "sign") renderer.m_material.picture = signs;
    });
}

} // namespace

const TrackLook& FindTrackLook(const TrackLayout& layout) {
    static const auto looks = ReadLooks<TrackLook>("tracks");
    for (const std::string& name : {layout.look + "-" + layout.time, layout.look})
        if (const TrackLook* look = looks.Find(name)) return *look;
    return looks.At("desert");
}

TrackDresser::TrackDresser(const TrackLayout& layout, const TrackLine& line)
    : m_layout(layout), m_line(line), m_look(FindTrackLook(layout)), m_dice(static_cast<std::uint32_t>(layout.seed)) {
    Vec3 low = line.At(0), high = low;
    for (float along = 0; along < line.GetLength(); along += 10) {
        low = glm::min(low, line.At(along));
        high = glm::max(high, line.At(along));
    }
    m_centre = (low + high) * 0.5f;
    m_centre.y = low.y;
    m_reach = std::max(high.x - low.x, high.z - low.z) / 2;
}

MeshBuilder& TrackDresser::At(Vec3 place, Batch batch, bool isFar) {
    const int cell =
        static_cast<int>(std::floor(place.x / RegionSize)) * 1000 + static_cast<int>(std::floor(place.z / RegionSize));
    Region& region = m_regions[{cell, batch}];
    return isFar ? region.far : region.near;
}

float TrackDresser::Chance(float low, float high) {
    return low + (high - low) * static_cast<float>(m_dice() >> 8) / static_cast<float>(1 << 24);
}

Paint TrackDresser::Tone(const std::string& text, float spread, float gloss) {
    const Colour colour = ReadColour(text);
    const float shade = 1 + Chance(-spread, spread);
    return {{colour.r * shade, colour.g * shade, colour.b * shade}, gloss};
}

Part& TrackDresser::AddTo(Part& parent, const PictureRef& signs) const {
    Part& model = parent.Child("TrackModel");
    model.Add<MoodSetter>([mood = m_look.mood](MoodSetter& setter) { setter.m_mood = mood; });
    for (const auto& [key, region] : m_regions) {
        const BatchKind& kind = Kinds[static_cast<std::size_t>(key.second)];
        const MeshRef far = region.far.CountTriangles() ? region.far.Build(kind.surface) : nullptr;
        AddMesh(model, kind.surface, region.near.Build(kind.surface), far, kind, signs);
    }
    return model;
}

void TrackDresser::AddStartGate(Part& parent, const PictureRef& signs) {
    constexpr float Along = 2;
    MeshBuilder frame, title, finish;
    RaiseGateInto(frame, title, Along, TrackSigns::Title);
    Board(finish, m_line.At(Along - 0.7f) + Vec3(0, 6.6f, 0), m_line.Right(Along), 9, 2.2f, TrackSigns::Finish);
    const BatchKind& sign = Kinds[static_cast<std::size_t>(Batch::Sign)];
    Part& gate = parent.Child("StartGate");
    AddMesh(gate, "Frame", frame.Build(), nullptr, Kinds[static_cast<std::size_t>(Batch::Solid)], nullptr);
    AddMesh(gate, "Title", title.Build("sign"), nullptr, sign, signs);
    AddMesh(gate, "FinishBoard", finish.Build("sign"), nullptr, sign, signs);
    gate.children.back().isActive = false;
}

Part& AddTrack(Part& parent, const TrackLayout& layout, const TrackLine& line, const std::string& title) {
    TrackDresser dresser(layout, line);
    dresser.PaintRoad();
    dresser.RaiseWalls();
    dresser.SpreadLand();
    for (const TrackRampData& ramp : layout.ramps) dresser.RaiseRamp(ramp);
    dresser.Scatter();
    for (const TrackStand& stand : layout.stands) dresser.RaiseStand(stand);
    dresser.RaiseLamps();
    dresser.RaiseBanners();
    dresser.WarnOfBends();
    dresser.DressEdges();
    const PictureRef signs = TrackSigns::Make(FindTrackLook(layout), title);
    dresser.AddStartGate(parent, signs);
    dresser.AddLife(parent, signs);
    return dresser.AddTo(parent, signs);
}
