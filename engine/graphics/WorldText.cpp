#include "Drawing.h"
#include "engine/interface/Fonts.h"
#include "engine/interface/Typesetting.h"

#include <OgreTextureManager.h>

namespace engine {

namespace {

constexpr float BakedSize = 44;
constexpr Colour Rim = Hex(0x151030);

// The interface's letters with a dark rim, standing in the world.
class DrawnText final : public DrawnQuads {
    Ogre::TexturePtr GetTexture(const Renderer&) const override {
        return Ogre::TextureManager::getSingleton().getByName(Sheet::TextureName, Ogre::RGN_INTERNAL);
    }

    const char* GetSurface(const Renderer& renderer) const override {
        return static_cast<const WorldText&>(renderer).m_isOnTop ? "notice" : "picture";
    }

    void Build(Renderer& renderer, const View& view) override {
        const auto& text = static_cast<const WorldText&>(renderer);
        const Font& font = Fonts::Find(Face::Title, BakedSize * Fonts::GetScale());
        const Pose pose = text.GetObject().GetDrawnPose();
        const float scale = text.m_size * pose.scale.y / font.size;
        const Vec3 right = text.m_facesCamera ? view.right : pose.Right();
        const Vec3 up = text.m_facesCamera ? view.up : pose.Up();
        const Colour colour = text.m_material.colour;
        std::vector<const Letter*> letters;
        float width = 0;
        for (std::size_t at = 0; at < text.m_text.size();) {
            letters.push_back(&font.Find(ReadLetter(text.m_text, at)));
            width += letters.back()->advance;
        }
        const float middle = width / 2;
        const auto write = [&](SheetPicture Letter::* layer, const Colour& ink) {
            float pen = 0;
            for (const Letter* letter : letters) {
                const auto& [low, high, uvLow, uvHigh] = letter->*layer;
                const auto at = [&](float x, float y) {
                    return pose.position + right * ((pen + x - middle) * scale) + up * ((font.size / 2 - y) * scale);
                };
                Quad({at(low.x, high.y), at(low.x, low.y), at(high.x, low.y), at(high.x, high.y)}, ink, ink, uvLow,
                     uvHigh);
                pen += letter->advance;
            }
        };
        write(&Letter::rim, Rim.WithAlpha(colour.a));
        write(&Letter::ink, colour);
    }
};

} // namespace

std::shared_ptr<Drawn> WorldText::MakeDrawn() { return std::make_shared<DrawnText>(); }

} // namespace engine
