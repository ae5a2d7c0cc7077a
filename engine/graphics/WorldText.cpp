#include "Drawing.h"

#include <OgreMaterialManager.h>
#include <OgreTechnique.h>

#include <imgui.h>
#include <imgui_internal.h>

namespace engine {

namespace {

// The interface's letters, standing in the world: readable for who looks along the object's z.
class DrawnText final : public DrawnQuads {
    Ogre::TexturePtr GetTexture(const Renderer&) const override {
        const auto material = Ogre::MaterialManager::getSingleton().getByName("ImGui/material", Ogre::RGN_INTERNAL);
        return material ? material->getTechnique(0)->getPass(0)->getTextureUnitState(0)->_getTexturePtr() : nullptr;
    }

    void Build(Renderer& renderer, const View&) override {
        const auto& text = static_cast<const WorldText&>(renderer);
        const ImVector<ImFont*>& fonts = ImGui::GetIO().Fonts->Fonts;
        if (fonts.empty() || text.m_text.empty()) return;
        const ImFont& font = *fonts[0];
        const float scale = text.m_size / font.FontSize, width = Walk(text.m_text, font, nullptr);
        const Pose pose = text.GetObject().GetDrawnPose();
        Walk(text.m_text, font, [&](const ImFontGlyph& glyph, float pen) {
            const auto at = [&](float x, float y) {
                return pose.ToWorld({(pen + x - width / 2) * scale, (font.FontSize / 2 - y) * scale, 0});
            };
            Quad({at(glyph.X0, glyph.Y1), at(glyph.X0, glyph.Y0), at(glyph.X1, glyph.Y0), at(glyph.X1, glyph.Y1)},
                 text.m_material.colour, text.m_material.colour, {glyph.U0, glyph.V0}, {glyph.U1, glyph.V1});
        });
    }

    // Calls back for each letter with the place of its pen, and gives the whole width.
    static float Walk(const std::string& text, const ImFont& font, const std::function<void(const ImFontGlyph&, float)>& draw) {
        float pen = 0;
        for (const char *at = text.data(), *end = at + text.size(); at < end;) {
            unsigned letter = 0;
            at += std::max(ImTextCharFromUtf8(&letter, at, end), 1);
            const ImFontGlyph* glyph = font.FindGlyph(static_cast<ImWchar>(letter));
            if (!glyph) continue;
            if (draw) draw(*glyph, pen);
            pen += glyph->AdvanceX;
        }
        return pen;
    }
};

} // namespace

std::shared_ptr<Drawn> WorldText::MakeDrawn() { return std::make_shared<DrawnText>(); }

} // namespace engine
