#include "Painter.h"

#include "Fonts.h"
#include "Pen.h"
#include "Sheet.h"
#include "Tree.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <optional>

namespace engine {

namespace {

constexpr int FramesToRest = 10; // before a drawing is put on the sheet

// Indices have 16 bits: what goes beyond one list's reach starts another, drawn above it.
class Lists {
public:
    ImDrawList& For(std::size_t vertices) {
        if (m_list->_VtxCurrentIdx + vertices > 65000) Next();
        return *m_list;
    }
    void Clip(const std::optional<Box>& pixels) {
        if (pixels == m_clip) return;
        if (m_clip) m_list->PopClipRect();
        if (pixels) m_list->PushClipRect({pixels->low.x, pixels->low.y}, {pixels->high.x, pixels->high.y});
        m_clip = pixels;
    }
    ~Lists() { Clip({}); }

private:
    void Next() {
        const std::optional<Box> clip = m_clip;
        Clip({});
        const std::string name = "more" + std::to_string(m_count++);
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize(ImGui::GetIO().DisplaySize);
        ImGui::Begin(name.c_str(), nullptr,
                     ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoInputs | ImGuiWindowFlags_NoBackground |
                         ImGuiWindowFlags_NoSavedSettings);
        m_list = ImGui::GetWindowDrawList();
        ImGui::End();
        Clip(clip);
    }

    ImDrawList* m_list = ImGui::GetBackgroundDrawList();
    std::optional<Box> m_clip;
    int m_count = 0;
};

// What objects hand down to those below them.
struct Setting {
    Placing placing;
    Colour tint;
    bool isDisabled = false;
    std::optional<Box> clip; // pixels, y down
};

class Walk {
public:
    void Draw(const Object& object, Setting setting) {
        if (!object.IsActiveSelf()) return;
        if (const Group* group = object.Get<Group>()) setting.tint.a *= Clamp01(group->m_alpha);
        if (setting.tint.a <= 0.002f) return;
        const Rect* rect = object.Get<Rect>();
        if (rect) setting.placing = rect->PlaceIn(setting.placing);
        float open = 1;
        if (const Button* button = object.Get<Button>(); button && rect) open = Press(*button, setting);
        if (rect)
            for (const Graphic* graphic : object.GetAll<Graphic>())
                if (graphic->IsEnabled()) Draw(*graphic, setting, open);

        if (rect && ClipsItsChildren(object)) {
            setting.clip = PixelBox(setting.placing, setting.clip);
            if (setting.clip->low.x >= setting.clip->high.x || setting.clip->low.y >= setting.clip->high.y) return;
        }
        for (std::size_t i = 0; i < object.GetChildCount(); ++i)
            if (!IsDrawnApart(object.GetChild(i))) Draw(object.GetChild(i), setting);
    }

private:
    // A pressed button shrinks, darkens and sinks until its lip is closed. Returns how far the lip is still open.
    static float Press(const Button& button, Setting& setting) {
        const float depth = button.GetDepth();
        const Shape* face = button.GetObject().Get<Shape>();
        const float lip = face ? Theme::Get().FindLook(face->m_look).lip : 0;
        Placing& placing = setting.placing;
        const Vec2 centre = placing.LocalBox().Centre();
        const float scale = 1 + (button.m_pressedScale - 1) * depth;
        placing.pivot = placing.ToCanvas(centre * (1 - scale) - Vec2(0, lip * Clamp01(depth)));
        placing.right *= scale;
        placing.up *= scale;
        const float light = 1 - 0.14f * Clamp01(depth);
        setting.tint = setting.tint * button.m_tint * Colour{light, light, light, 1};
        setting.isDisabled = setting.isDisabled || !button.m_isInteractable;
        return 1 - Clamp01(depth);
    }

    Vec2 ToPixels(Vec2 canvasPoint) const {
        return {canvasPoint.x * m_unit, (Canvas::Height() - canvasPoint.y) * m_unit};
    }

    Box PixelBox(const Placing& placing, const std::optional<Box>& within) const {
        const Box local = placing.LocalBox();
        Box box{Vec2(1e9f), Vec2(-1e9f)};
        for (const Vec2 corner :
             {local.low, local.high, Vec2(local.low.x, local.high.y), Vec2(local.high.x, local.low.y)}) {
            const Vec2 point = ToPixels(placing.ToCanvas(corner));
            box = {glm::min(box.low, point), glm::max(box.high, point)};
        }
        if (within) box = {glm::max(box.low, within->low), glm::min(box.high, within->high)};
        return box;
    }

    bool IsInSight(const Placing& placing, const std::optional<Box>& clip) const {
        const Box box = PixelBox(placing, {});
        const Vec2 margin(24 * m_unit), window(Canvas::Width() * m_unit, Canvas::Height() * m_unit);
        const Vec2 low = clip ? clip->low : Vec2(0), high = clip ? clip->high : window;
        return box.low.x - margin.x < high.x && box.low.y - margin.y < high.y && box.high.x + margin.x > low.x &&
               box.high.y + margin.y > low.y;
    }

    void Draw(const Graphic& graphic, const Setting& setting, float open) {
        if (!graphic.IsSpread() && !IsInSight(setting.placing, setting.clip)) return;
        const FlatMesh& mesh =
            Prepare(graphic, {setting.placing.size, m_unit * setting.placing.Scale(), open, setting.isDisabled});
        if (mesh.indices.empty()) return;
        m_lists.Clip(setting.clip);
        const bool isDimmed = setting.isDisabled && !graphic.ShowsDisabled();
        const Colour& tint = setting.tint;
        Put(mesh, setting.placing,
            isDimmed ? Colour{tint.r * 0.78f, tint.g * 0.75f, tint.b * 0.88f, tint.a * 0.8f} : tint);
    }

    // While something grows or shrinks, its last drawing is stretched; at rest it is drawn sharp.
    static const FlatMesh& Prepare(const Graphic& graphic, const Manner& manner) {
        if (!graphic.m_mesh) graphic.m_mesh = std::make_shared<FlatMesh>();
        FlatMesh& mesh = *graphic.m_mesh;
        Key key;
        for (const float value : {manner.size.x, manner.size.y, manner.open, Fonts::GetScale()}) key.Add(value);
        key.Add(manner.isDisabled);
        graphic.AddFields(key);
        const bool isMoving = manner.scale != mesh.lastScale, isNear = std::abs(manner.scale / mesh.scale - 1) < 0.3f;
        mesh.lastScale = manner.scale;
        if (key.m_value == mesh.key && Sheet::Get().Has(mesh) && (manner.scale == mesh.scale || (isMoving && isNear))) {
            if (++mesh.rest > FramesToRest && !isMoving) Sheet::Get().Keep(mesh);
            return mesh;
        }
        mesh = FlatMesh{};
        mesh.key = key.m_value;
        mesh.scale = mesh.lastScale = manner.scale;
        if (manner.scale > 0 && !Sheet::Get().Find(mesh)) graphic.Draw(manner, mesh);
        return mesh;
    }

    void Put(const FlatMesh& mesh, const Placing& placing, const Colour& tint) {
        const Box local = placing.LocalBox();
        Vec2 corner = ToPixels(placing.ToCanvas({local.low.x, local.high.y}));
        const float part = m_unit / mesh.scale;
        const Vec2 right = Vec2(placing.right.x, -placing.right.y) * part,
                   down = Vec2(-placing.up.x, placing.up.y) * part;
        const bool isUpright =
            std::abs(right.y) < 1e-5f && std::abs(right.x - 1) < 1e-4f && std::abs(down.y - 1) < 1e-4f;
        if (isUpright) corner = glm::round(corner); // sharp edges on whole pixels

        ImDrawList& list = m_lists.For(mesh.vertices.size());
        list.PushTextureID(ImTextureID(mesh.texture ? mesh.texture : Sheet::Get().GetTexture()));
        list.PrimReserve(static_cast<int>(mesh.indices.size()), static_cast<int>(mesh.vertices.size()));
        for (const ImDrawIdx index : mesh.indices)
            *list._IdxWritePtr++ = static_cast<ImDrawIdx>(index + list._VtxCurrentIdx);
        const std::uint32_t factors[] = {Part(tint.r), Part(tint.g), Part(tint.b), Part(tint.a)};
        const bool isTinted = factors[0] + factors[1] + factors[2] + factors[3] < 4 * 256;
        for (ImDrawVert vertex : mesh.vertices) {
            const Vec2 at{vertex.pos.x, vertex.pos.y};
            const Vec2 place = isUpright ? corner + at : corner + right * at.x + down * at.y;
            vertex.pos = {place.x, place.y};
            if (isTinted) vertex.col = Tint(vertex.col, factors);
            *list._VtxWritePtr++ = vertex;
        }
        list._VtxCurrentIdx += static_cast<unsigned>(mesh.vertices.size());
        list.PopTextureID();
    }

    static std::uint32_t Part(float value) { return static_cast<std::uint32_t>(Clamp01(value) * 256); }
    static std::uint32_t Tint(std::uint32_t colour, const std::uint32_t (&factors)[4]) {
        std::uint32_t tinted = 0;
        for (unsigned i = 0; i < 4; ++i) tinted |= ((colour >> i * 8 & 255) * factors[i] >> 8) << i * 8;
        return tinted;
    }

    Lists m_lists;
    float m_unit = Canvas::PixelsPerUnit();
};

} // namespace

void Painter::LoadFonts() { Fonts::LoadForWindow(Canvas::PixelsPerUnit()); }

void Painter::ForgetFonts() {
    Fonts::Forget();
    Sheet::Get().Forget();
}

void Painter::Prepare() {
    constexpr int CalmFrames = 15; // while a window is being dragged, its letters may be soft
    static int calm = 0;
    static float last = 0;
    const float scale = Canvas::PixelsPerUnit();
    calm = scale == last ? calm + 1 : 0;
    last = scale;
    if (calm == CalmFrames && std::abs(scale / Fonts::GetScale() - 1) > 0.1f) LoadFonts();
}

void Painter::Draw(int pixelsWide, int pixelsHigh) {
    Canvas::Resize(pixelsWide, pixelsHigh);
    Sheet::Get().BeginFrame();
    Walk walk;
    for (const CanvasLayer* canvas : FindCanvases()) {
        const Object* above = canvas->GetObject().GetParent();
        const Rect* around = above ? above->GetInParents<Rect>() : nullptr;
        Setting setting{around ? around->GetPlacing() : Canvas::GetPlacing(), Colour{}, false, {}};
        for (; above; above = above->GetParent())
            if (const Group* group = above->Get<Group>()) setting.tint.a *= Clamp01(group->m_alpha);
        walk.Draw(canvas->GetObject(), setting);
    }
}

} // namespace engine
