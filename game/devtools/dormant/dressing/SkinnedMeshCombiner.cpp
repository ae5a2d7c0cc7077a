/*
 * Merges the meshes below one object into a single FigureRenderer, so that one mesh is drawn in
 * place of several. Collect walks the object tree and gathers the renderers that qualify.
 * CombineAll then writes their colours into the vertices, makes the object of each renderer a
 * bone, and switches the old renderers off.
 */
#include "SkinnedMeshCombiner.h"

#include "engine/core/TemplateFile.h"
#include "engine/graphics/Renderers.h"

using namespace engine;

REGISTER_COMPONENT(SkinnedMeshCombiner)

namespace {

void Collect(Object& object, std::vector<MeshRenderer*>& found) {
    // An inactive object ends the search for its whole branch, even if children are active
    // themselves.
    if (!object.IsActiveSelf()) return;
    for (MeshRenderer* renderer : object.GetAll<MeshRenderer>())
        if (renderer->IsEnabled() && renderer->GetMesh() && !renderer->m_material.picture) found.push_back(renderer);
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) Collect(object.GetChild(i), found);
}

} // namespace

void SkinnedMeshCombiner::CombineAll() {
    std::vector<MeshRenderer*> renderers;
    Collect(GetObject(), renderers);
    if (renderers.size() < 2) return;
    MeshBuilder whole;
    std::vector<Ref<Object>> bones;
    for (MeshRenderer* renderer : renderers) {
        // Works on a copy, because the source mesh must keep its own colours and holds.
        Mesh mesh = *renderer->GetMesh();
        const Colour& tint = renderer->m_material.colour;
        for (Mesh::Vertex& vertex : mesh.vertices) {
            const Colour& own = vertex.colour;
            // The merged mesh no longer has a material per part, so the tint moves into the
            // vertices: a red of 0.5 under a tint of 0.5 becomes 0.25.
            vertex.colour = {own.r * tint.r, own.g * tint.g, own.b * tint.b, own.a * tint.a};
            // The count before this object is added is its coming index: 0 for the first mesh, 1
            // for the second. Adding the bone earlier would shift every vertex to the wrong one.
            vertex.hold = {static_cast<int>(bones.size()), 0, 0};
        }
        whole.Add(mesh, {});
        bones.emplace_back(&renderer->GetObject());
        // Keeps the part from being drawn twice. Its object stays, since it now serves as a bone.
        renderer->SetEnabled(false);
    }
    auto& figure = GetObject().Add<FigureRenderer>();
    figure.m_bones = bones;
    figure.SetMesh(whole.Build("lit", static_cast<int>(bones.size())));
}
