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

void AddSky(Part& parent, float radius) {
    MeshBuilder mesh;
    mesh.Ball({0, 0, 0}, Vec3(radius), 24);
    AddMesh(parent, "Sky", mesh.Build("sky"), false);
}
