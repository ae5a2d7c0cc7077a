#pragma once
// The dome around the camera.
#include "Drawing.h"

namespace engine {

class Sky {
public:
    Sky();
    ~Sky();
    void Follow(Vec3 eye, float farDistance);
    void SetVisible(bool isVisible) { m_node->setVisible(isVisible); }

private:
    class Dome;
    std::unique_ptr<Dome> m_dome;
    MeshRef m_mesh;
    Ogre::SceneNode* m_node;
};

} // namespace engine
