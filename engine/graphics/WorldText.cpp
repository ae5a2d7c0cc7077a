#include "Drawing.h"
#include "engine/interface/Typesetting.h"

#include <OgreTextureManager.h>

#include <imgui.h>
#include <imgui_internal.h>

#include <functional>

namespace engine {

namespace {

constexpr float BakedSize = 44;
constexpr Colour Rim = Hex(0x151030);

// The interface's letters with a dark rim, standing in the world.
class DrawnText final : public DrawnQuads {
    Ogre::TexturePtr GetTexture(const Renderer&) const override {
        return Ogre::TextureManager::getSingleton().getByName("ImGui/FontTex", Ogre::RGN_INTERNAL);
    }

    const char* GetSurface(const Renderer& renderer) const override {
        return static_cast<const WorldText&>(renderer).m_isOnTop ? "notice" : "picture";
    }

    void Build(Renderer& renderer, const View& view) override {
        const auto& text = static_cast<const WorldText&>(renderer);
        const ImFont& font = Fonts::Find(Face::Title, BakedSize * Fonts::GetScale());
        const Pose pose = text.GetObject().GetDrawnPose();
        const float scale = text.m_size * pose.scale.y / font.FontSize, middle = Walk(text.m_text, font, nullptr) / 2;
        const Vec3 right = text.m_facesCamera ? view.right : pose.Right();
        const Vec3 up = text.m_facesCamera ? view.up : pose.Up();
        const Colour colour = text.m_material.colour;
        const auto card = [&](float pen, Vec2 low, Vec2 high, Vec2 uvLow, Vec2 uvHigh, const Colour& ink) {
            const auto at = [&](float x, float y) {
                return pose.position + right * ((pen + x - middle) * scale) + up * ((font.FontSize / 2 - y) * scale);
            };
            Quad({at(low.x, high.y), at(low.x, low.y), at(high.x, low.y), at(high.x, high.y)}, ink, ink, uvLow, uvHigh);
        };
        Walk(text.m_text, font, [&](const ImFontGlyph& glyph, float pen) {
            if (const RimmedLetter* rim = Fonts::FindRim(font, static_cast<std::uint16_t>(glyph.Codepoint)))
                card(pen, rim->low, rim->high, rim->uvLow, rim->uvHigh, Rim.WithAlpha(colour.a));
        });
        Walk(text.m_text, font, [&](const ImFontGlyph& glyph, float pen) {
            card(pen, {glyph.X0, glyph.Y0}, {glyph.X1, glyph.Y1}, {glyph.U0, glyph.V0}, {glyph.U1, glyph.V1}, colour);
        });
    }

    // Calls `draw` for each letter with its distance from the start; returns the whole width.
    static float Walk(const std::string& text, const ImFont& font,
                      const std::function<void(const ImFontGlyph&, float)>& draw) {
        float pen = 0;
        for (const char *at = text.data(), *end = at + text.size(); at < end;) {
            unsigned letter = 0;
            at += std::max(ImTextCharFromUtf8(&letter, at, end), 1);
            const ImFontGlyph* glyph = font.FindGlyph(static_cast<ImWchar>(letter));
            if (!glyph) continue;
            if (draw && glyph->Visible) draw(*glyph, pen);
            pen += glyph->AdvanceX;
        }
        return pen;
    }
};

} // namespace

std::shared_ptr<Drawn> WorldText::MakeDrawn() { return std::make_shared<DrawnText>(); }

} // namespace engine
