#include "Eye.h"
#include "Picture.h"
#include "Stage.h"
#include "Surfaces.h"
#include "engine/core/World.h"

#include <glm/geometric.hpp>

#include <OgreHardwarePixelBuffer.h>
#include <OgreRenderTexture.h>
#include <OgreTextureManager.h>
#include <OgreViewport.h>

#include <algorithm>
#include <deque>
#include <utility>

namespace engine {

namespace {

constexpr Ogre::uint Samples = 4;
constexpr const char* TargetName = "portrait";

// A studio: warm light from the front left, cool edges.
Mood StudioLight(const Vec3& toEye, const Vec3& right) {
    Mood mood;
    mood.toSun = toEye * 0.7f - right * 0.5f + Vec3(0, 0.65f, 0);
    mood.sun = Hex(0xFFE6C4);
    mood.sunStrength = 1.7f;
    mood.skyTop = Hex(0x3E2E98);
    mood.skyHorizon = Hex(0xFF8E70);
    mood.skyGlow = Hex(0xFFC080);
    mood.fromSky = Hex(0x8A84D8, 0.9f);
    mood.fromGround = Hex(0x8A4A5A, 0.8f);
    mood.rim = Hex(0x5FE6E0, 0.5f);
    mood.fogDensity = 0;
    return mood;
}

// Shows only what hangs below an object, for as long as it lives.
class Spotlight {
public:
    explicit Spotlight(const Object& top) {
        for (Renderer* renderer : Renderers())
            if (renderer->GetObject().IsWithin(top)) {
                Show(*renderer);
                renderer->m_drawn->SetMarked(true);
                m_shown.push_back(renderer->m_drawn);
            }
    }
    ~Spotlight() {
        for (const auto& drawn : m_shown) drawn->SetMarked(false);
    }

private:
    std::vector<std::shared_ptr<Drawn>> m_shown;
};

// At the edges, colours were mixed with the background's black.
void Unmix(std::uint32_t& pixel) {
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 0 || alpha == 255) return;
    std::uint32_t clean = alpha << 24;
    for (int shift = 0; shift < 24; shift += 8) clean |= std::min(255u, (pixel >> shift & 255) * 255 / alpha) << shift;
    pixel = clean;
}

// One target for all pictures, first used behind the loading screen: where the processor draws, making one takes much
// longer than all the rest.
Ogre::TexturePtr GetTarget(Ogre::uint32 width, Ogre::uint32 height) {
    constexpr Ogre::uint32 Width = 1024, Height = 768; // of the largest so far
    Ogre::TextureManager& textures = Ogre::TextureManager::getSingleton();
    const Ogre::TexturePtr known = textures.getByName(TargetName, Ogre::RGN_INTERNAL);
    if (known && known->getWidth() >= width && known->getHeight() >= height) return known;
    if (known) {
        known->unload(); // its target goes by its name, which the next one will have, too
        textures.remove(known);
    }
    return textures.createManual(TargetName, Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D, std::max(width, Width),
                                 std::max(height, Height), 0, Ogre::PF_BYTE_RGBA, Ogre::TU_RENDERTARGET, nullptr, false,
                                 Samples);
}

// The picture whose pixels are still in the target.
std::shared_ptr<Picture>& Unread() {
    static std::shared_ptr<Picture> picture;
    return picture;
}

void ReadTarget() {
    const auto picture = std::exchange(Unread(), nullptr);
    const Ogre::TexturePtr texture = Ogre::TextureManager::getSingleton().getByName(TargetName, Ogre::RGN_INTERNAL);
    if (!picture || !texture) return;
    const auto width = static_cast<Ogre::uint32>(picture->width), height = static_cast<Ogre::uint32>(picture->height);
    picture->pixels.resize(static_cast<std::size_t>(width) * height);
    texture->getBuffer()->blitToMemory(Ogre::Box(0, 0, width, height),
                                       {width, height, 1, Ogre::PF_BYTE_RGBA, picture->pixels.data()});
    for (std::uint32_t& pixel : picture->pixels) Unmix(pixel);
}

struct Turn {
    std::shared_ptr<Picture> picture;
    std::function<PictureRef()> draw;
    PictureRef drawn{};
};
std::deque<Turn>& Turns() {
    static std::deque<Turn> turns;
    return turns;
}
bool s_isTurn = false; // pixels are read in the next frame

} // namespace

PictureRef DrawSoon(std::function<PictureRef()> draw) {
    if (!Stage::Current()) return draw();
    const auto picture = MakeTarget(0, 0);
    picture->isComing = true;
    Turns().push_back({picture, std::move(draw)});
    return picture;
}

// Drawn in one frame and read in the next: reading it at once would make the game wait for the graphics.
bool DrawNextPicture() {
    if (Turns().empty()) return false;
    Turn& turn = Turns().front();
    if (turn.drawn) {
        ReadTarget();
        *turn.picture = *turn.drawn;
    } else {
        s_isTurn = true;
        World::Get().Guard(nullptr, "drawing a picture", [&turn] { turn.drawn = turn.draw(); });
        s_isTurn = false;
        if (turn.drawn) return true;
    }
    Turns().pop_front();
    return true;
}

PictureRef RenderPicture(Object& object, const Portrait& portrait) {
    const auto picture = MakeTarget(portrait.pixelsWide, portrait.pixelsHigh);
    if (!Stage::Current()) return picture;
    const auto width = static_cast<Ogre::uint32>(portrait.pixelsWide),
               height = static_cast<Ogre::uint32>(portrait.pixelsHigh);
    ReadTarget();
    const Ogre::TexturePtr texture = GetTarget(width, height);
    const Pose top = object.GetWorldPose();
    const Vec3 out = top.rotation * AngleAxis(portrait.degrees, {0, 1, 0}) * Vec3(0, 0, 1);
    const Vec3 place = top.position + out * portrait.distance + Vec3(0, portrait.height, 0);
    Eye eye;
    eye.Place({place, LookRotation(top.position + Vec3(0, portrait.aimHeight, 0) - place)});
    eye->setNearClipDistance(0.1f);
    eye->setFOVy(Ogre::Degree(portrait.fieldOfView));
    eye->setAspectRatio(static_cast<float>(portrait.pixelsWide) / static_cast<float>(portrait.pixelsHigh));

    auto* target = texture->getBuffer()->getRenderTarget();
    target->setAutoUpdated(false);
    // Half a pixel more: the library rounds down.
    auto* view = target->addViewport(eye.Get(), 0, 0, 0,
                                     (static_cast<float>(width) + 0.5f) / static_cast<float>(texture->getWidth()),
                                     (static_cast<float>(height) + 0.5f) / static_cast<float>(texture->getHeight()));
    view->setBackgroundColour(Ogre::ColourValue(0, 0, 0, 0));
    view->setOverlaysEnabled(false);
    view->setVisibilityMask(PortraitMask);
    GetSurfaces().SetMood(StudioLight(out, eye.GetView().right));
    GetSurfaces().SetShadow(Ogre::Matrix4::IDENTITY, false);
    {
        const Spotlight spotlight(object);
        target->update(); // also swaps, which resolves the samples
    }
    target->removeAllViewports();
    Unread() = picture;
    if (!s_isTurn) ReadTarget();
    return picture;
}

} // namespace engine
