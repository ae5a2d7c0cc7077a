/*
 * Keeps the list of enabled renderers and ties each to its Drawn, which owns one scene node. Show
 * makes the Drawn when first needed and again after it was dropped, then lets it copy the
 * renderer's state. OnDisable only hides it, so enabling again can reuse the same one.
 */
#include "Eye.h"

#include <OgreSceneManager.h>

namespace engine {

std::vector<Renderer*>& Renderers() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

void Show(Renderer& renderer) {
    if (!renderer.m_drawn || renderer.m_drawn->IsDropped()) renderer.m_drawn = renderer.MakeDrawn();
    renderer.m_drawn->Update(renderer);
}

void Renderer::OnEnable() { Renderers().push_back(this); }

void Renderer::OnDisable() {
    std::erase(Renderers(), this);
    if (m_drawn) m_drawn->SetVisible(false);
}

Drawn::Drawn() : m_node(GetScene().getRootSceneNode()->createChildSceneNode()) {}

Drawn::~Drawn() {
    if (!m_node) return;
    m_node->detachAllObjects();
    GetScene().destroySceneNode(m_node);
}

// Forgets the node without destroying it, so the destructor leaves the scene alone.
void Drawn::Drop() { m_node = nullptr; }

void Drawn::SetVisible(bool isVisible) {
    if (!m_node || isVisible == m_isVisible) return;
    m_isVisible = isVisible;
    m_node->setVisible(isVisible);
}

void Drawn::SetMarked(bool isMarked) {
    for (Ogre::MovableObject* object : m_node->getAttachedObjects())
        object->setVisibilityFlags(isMarked ? object->getVisibilityFlags() | PortraitMask
                                            : object->getVisibilityFlags() & ~PortraitMask);
}

// Most of a scene never moves, and an untouched node costs nothing.
void Drawn::Place(const Pose& pose) {
    if (pose == m_placed) return;
    m_placed = pose;
    m_node->setPosition(ToOgre(pose.position));
    m_node->setOrientation(ToOgre(pose.rotation));
    m_node->setScale(pose.scale.x, pose.scale.y, pose.scale.z);
}

void Drawn::SetFlags(Ogre::MovableObject& object, const Renderer& renderer, bool hasShadow) {
    // Replaces all flags, the portrait mark too, so SetMarked must come after an update. Layer 3
    // without shadow gives 8.
    object.setVisibilityFlags(1u << renderer.m_layer | (hasShadow ? SunMask : 0));
}

} // namespace engine
