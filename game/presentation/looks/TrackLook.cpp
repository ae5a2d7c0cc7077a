#include "TrackDresser.h"

#include "LookFile.h"
#include "MoodLook.h"
#include "engine/graphics/Lettering.h"
#include "engine/graphics/Stage.h"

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
const BatchKind Kinds[] = {{"ground", false, 1e9f}, {"lit", true, 1e9f},   {"lit", false, 1e9f},
                           {"lit", false, 95},      {"sign", false, 1e9f}, {"glow", false, 1e9f}};

// All boards of a track in one picture: 16 fields of 512 x 128, two in a row; the first row holds one wide banner.
PictureRef MakeSigns(const TrackLook& look, const std::string& title) {
    constexpr int Size = 1024, Height = 128, Rim = 8;
    if (!Stage::Current()) return nullptr;
    const auto sheet = MakeTarget(Size, Size);
    sheet->pixels.assign(Size * Size, 0xFF000000);
    const Lettering letters(Face::Heavy);
    const auto pack = [](const Colour& c) {
        const auto byte = [](float part) { return static_cast<std::uint32_t>(part * 255 + 0.5f); };
        return 0xFF000000 | byte(c.b) << 16 | byte(c.g) << 8 | byte(c.r);
    };
    struct Board {
        std::string words;
        std::uint32_t paper, ink;
    };
    const std::pair<std::uint32_t, std::uint32_t> dayColours[] = {{0xFFC629, 0x241B3F}, {0xF2413B, 0xFFF4E0},
                                                                  {0x17B8AE, 0x14203A}, {0xFFF4E0, 0xD8322F},
                                                                  {0x6C3BD1, 0xFFE9A8}, {0x14203A, 0x35E0E8}};
    const std::uint32_t neon[] = {0xFF4FA8, 0x35E0E8, 0xFFC629, 0xFF6A3C, 0x8AF05A, 0xB88CFF};
    std::vector<Board> boards{{title, 0x241B3F, 0xFFC629}, {}};
    for (std::size_t i = 0; i < 6; ++i) {
        const std::string words = look.boards.empty() ? "" : look.boards[i % look.boards.size()];
        boards.push_back(look.isLit ? Board{words, 0x120E2C, neon[i]}
                                    : Board{words, dayColours[i].first, dayColours[i].second});
    }
    boards.push_back({">>>>>>", 0xF2413B, 0xFFF4E0});
    boards.push_back({"<<<<<<", 0xF2413B, 0xFFF4E0});
    boards.push_back({"FINISH", 0xFFF4E0, 0x241B3F});
    for (int i = 0; i < static_cast<int>(boards.size()); ++i) {
        const Board& board = boards[static_cast<std::size_t>(i)];
        if (board.words.empty()) continue;
        const bool isTitle = i == TrackDresser::TitleSign;
        const int width = isTitle ? Size : Size / 2, left = i % 2 * Size / 2, top = i / 2 * Height;
        for (int y = 0; y < Height; ++y)
            for (int x = 0; x < width; ++x) {
                const bool isCheck = isTitle && (x < 96 || x >= width - 96) && (x / 32 + y / 32) % 2;
                const bool isRim = !isTitle && (x < Rim || y < Rim || x >= width - Rim || y >= Height - Rim);
                sheet->pixels[static_cast<std::size_t>((top + y) * Size + left + x)] = pack(Hex(isCheck ? 0xFFF4E0
                                                                                                : isRim ? board.ink
                                                                                                        : board.paper));
            }
        const int margin = isTitle ? 115 : 20;
        letters.Write(*sheet, board.words, left + margin, top + 12, width - 2 * margin, 104, Hex(board.ink));
    }
    return sheet;
}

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

Colour TrackDresser::Read(const std::string& text) const {
    Colour colour;
    if (!FindColour(text, colour)) throw std::runtime_error("tracks.json: " + text + " is no colour");
    return colour;
}

Paint TrackDresser::Tone(const std::string& text, float spread, float gloss) {
    const Colour colour = Read(text);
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
    RaiseGateInto(frame, title, Along, TitleSign);
    Board(finish, m_line.At(Along - 0.7f) + Vec3(0, 6.6f, 0), m_line.Right(Along), 9, 2.2f, FinishSign);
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
    const PictureRef signs = MakeSigns(FindTrackLook(layout), title);
    dresser.AddStartGate(parent, signs);
    dresser.AddLife(parent, signs);
    return dresser.AddTo(parent, signs);
}
