#pragma once
// A camera of the 3D library, which follows one of the game's.
#include "Camera.h"
#include "Drawing.h"

#include <OgreCamera.h>

namespace engine {

constexpr Ogre::uint32 SunMask = 1u << 31;      // what throws a shadow
constexpr Ogre::uint32 PortraitMask = 1u << 30; // what a portrait shows
constexpr Ogre::uint32 FinishMask = 1u << 29;   // the finished 3D picture, on its way to the window
constexpr Ogre::uint32 WarmUpMask = 1u << 28;   // drawn once, unseen
constexpr Ogre::uint32 WorldMask = ~(SunMask | PortraitMask | FinishMask | WarmUpMask);

class Eye {
public:
    Eye();
    ~Eye();
    Eye(const Eye&) = delete;
    void Follow(const Camera& seen);
    void Place(const Pose& pose);
    const View& GetView() const { return m_view; }
    Ogre::Camera* operator->() const { return m_camera; }
    Ogre::Camera* Get() const { return m_camera; }

private:
    Ogre::Camera* m_camera;
    Ogre::SceneNode* m_node;
    View m_view;
};

// The cameras that draw into pictures instead of the window.
class PictureEyes {
public:
    PictureEyes();
    ~PictureEyes();
    void Update();
    const View* FindView(int layer) const; // of the first that shows it

private:
    struct Item;
    std::vector<std::unique_ptr<Item>> m_items;
};

} // namespace engine
