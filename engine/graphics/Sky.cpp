#include "Sky.h"

#include "Surfaces.h"

#include <OgreSceneManager.h>

namespace engine {

class Sky::Dome final : public Ogre::SimpleRenderable {
public:
    explicit Dome(const Mesh& mesh) {
        mRenderOp = GeometryOf(mesh).m_operation;
        mBox.setInfinite();
        setMaterial(GetSurfaces().Find("sky"));
        setRenderQueueGroup(Ogre::RENDER_QUEUE_MAIN + 5); // after solid things: only where it is seen
        setVisibilityFlags(1u << static_cast<int>(Layer::World));
    }
    Ogre::Real getBoundingRadius() const override { return 0; }
    Ogre::Real getSquaredViewDepth(const Ogre::Camera*) const override { return 0; }
};

Sky::Sky() {
    MeshBuilder ball;
    ball.Ball(Vec3(0), Vec3(1), 24);
    m_mesh = ball.Build("sky");
    m_dome = std::make_unique<Dome>(*m_mesh);
    m_node = GetScene().getRootSceneNode()->createChildSceneNode();
    m_node->attachObject(m_dome.get());
}

Sky::~Sky() = default;

void Sky::Follow(Vec3 eye, float farDistance) {
    m_node->setPosition(ToOgre(eye));
    m_node->setScale(Ogre::Vector3(farDistance * 0.9f));
}

} // namespace engine
