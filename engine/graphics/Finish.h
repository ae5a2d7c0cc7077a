#pragma once
// Draws the 3D picture into a texture: for smooth edges (the window has a single sample a pixel), for another size than
// the window's and for post-processing: glow, darker edges, streaks at speed. Without any of them the cameras draw
// straight into the window. Where several samples a pixel cost too much, a second texture takes the first with its
// edges smoothed.
#include "Eye.h"

namespace Ogre {
class Rectangle2D;
class RenderTarget;
class RenderWindow;
class Viewport;
} // namespace Ogre

namespace engine {

class Finish {
public:
    Finish(Ogre::RenderWindow& window, Eye& eye, unsigned samples);
    ~Finish();
    void Set(float scale, bool hasPolish);
    void Resize(); // for a new window size
    // What the main camera draws: the layers of the mask.
    void Show(Ogre::uint32 mask, const std::string& scheme, Vec3 eye, float seconds);

    const Ogre::RenderTarget& GetTarget() const;

private:
    Ogre::TexturePtr MakeTarget(const std::string& name, unsigned samples) const;
    void Open();
    void Close();

    Ogre::RenderWindow& m_window;
    Eye& m_eye;
    unsigned m_samples;
    Ogre::Viewport* m_windowView;
    Ogre::Viewport* m_ownView = nullptr;
    Ogre::TexturePtr m_picture, m_smooth;
    std::unique_ptr<Ogre::Rectangle2D> m_sheet;
    Ogre::SceneNode* m_node = nullptr;
    float m_scale = 1, m_rush = 0;
    bool m_hasPolish = false;
    Vec3 m_before{0};
};

} // namespace engine
