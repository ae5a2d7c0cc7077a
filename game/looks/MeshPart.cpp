#include "MeshPart.h"

#include "engine/graphics/Renderers.h"

using namespace engine;

Part& AddMesh(Part& parent, const std::string& name, const MeshRef& mesh, bool hasShadow, const PictureRef& picture) {
    return parent.Child(name).Add<MeshRenderer>([=](MeshRenderer& renderer) {
        renderer.SetMesh(mesh);
        renderer.m_hasShadow = hasShadow;
        renderer.m_material.picture = picture;
    });
}
