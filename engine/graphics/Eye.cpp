#include "Eye.h"

#include "Cameras.h"

#include <OgreHardwarePixelBuffer.h>
#include <OgreRenderTexture.h>
#include <OgreSceneManager.h>
#include <OgreViewport.h>

#include <algorithm>

namespace engine {

namespace {
std::string NextName() {
    static int count = 0;
    return "eye " + std::to_string(++count);
}
} // namespace

Eye::Eye()
    : m_camera(GetScene().createCamera(NextName())), m_node(GetScene().getRootSceneNode()->createChildSceneNode()) {
    m_node->attachObject(m_camera);
}

Eye::~Eye() {
    GetScene().destroyCamera(m_camera);
    GetScene().destroySceneNode(m_node);
}

void Eye::Place(const Pose& pose) {
    m_view = {pose.position, pose.Forward(), pose.Right(), pose.Up()};
    m_node->setPosition(ToOgre(pose.position));
    m_node->setOrientation(ToOgre(pose.rotation));
}

void Eye::Follow(const Camera& seen) {
    Place(seen.GetObject().GetDrawnPose());
    if (seen.m_isOrthographic) m_view.eye -= m_view.forward * seen.m_far; // so that lines of sight are nearly parallel
    m_camera->setNearClipDistance(seen.m_near);
    m_camera->setFarClipDistance(seen.m_far);
    m_camera->setAspectRatio(seen.GetAspect());
    m_camera->setProjectionType(seen.m_isOrthographic ? Ogre::PT_ORTHOGRAPHIC : Ogre::PT_PERSPECTIVE);
    if (seen.m_isOrthographic) m_camera->setOrthoWindowHeight(seen.m_orthographicSize * 2);
    else m_camera->setFOVy(Ogre::Degree(seen.m_fieldOfView));
}

struct PictureEyes::Item {
    explicit Item(const Camera& seen) : camera(&seen), picture(seen.m_target), texture(TextureOf(*seen.m_target)) {
        viewport = GetTarget()->addViewport(eye.Get());
        viewport->setBackgroundColour(Ogre::ColourValue(0, 0, 0, 0));
        viewport->setOverlaysEnabled(false);
    }
    ~Item() { GetTarget()->removeAllViewports(); }
    Ogre::RenderTexture* GetTarget() const { return texture->getBuffer()->getRenderTarget(); }

    const Camera* camera;
    std::shared_ptr<Picture> picture;
    Ogre::TexturePtr texture;
    Eye eye;
    Ogre::Viewport* viewport = nullptr;
    Ogre::uint32 mask = 0;
};

PictureEyes::PictureEyes() = default;
PictureEyes::~PictureEyes() = default;

void PictureEyes::Update() {
    const auto& cameras = Cameras();
    std::erase_if(m_items, [&](const auto& item) {
        return std::ranges::find(cameras, item->camera) == cameras.end() || item->camera->m_target != item->picture;
    });
    for (const Camera* camera : cameras) {
        if (!camera->m_target) continue;
        auto found = std::ranges::find(m_items, camera, [](const auto& item) { return item->camera; });
        if (found == m_items.end()) found = m_items.insert(found, std::make_unique<Item>(*camera));
        Item& item = **found;
        item.eye.Follow(*camera);
        item.mask = camera->m_layers & WorldMask;
        item.viewport->setVisibilityMask(item.mask);
    }
}

const View* PictureEyes::FindView(int layer) const {
    for (const auto& item : m_items)
        if (item->mask >> layer & 1) return &item->eye.GetView();
    return nullptr;
}

} // namespace engine
