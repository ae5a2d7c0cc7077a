/*
 * Puts a renderer's mesh into the Ogre scene. DrawnMesh::Update copies pose, colour, picture,
 * flags and bones from the component into its Solid. Ogre then calls the Solid's overrides while
 * drawing, and these only read what Update left, apart from m_isFar, which is chosen anew for each
 * camera. A version count in MeshRenderer::SetMesh tells DrawnMesh when geometry and material must
 * be looked up again.
 */
#include "Drawing.h"
#include "Surfaces.h"

#include <OgreCamera.h>
#include <OgreRenderQueue.h>
#include <OgreRenderSystem.h>
#include <OgreSceneManager.h>

namespace engine {

namespace {

Ogre::Affine3 ToMatrix(const Pose& pose) {
    Ogre::Affine3 matrix;
    matrix.makeTransform(ToOgre(pose.position), {pose.scale.x, pose.scale.y, pose.scale.z}, ToOgre(pose.rotation));
    return matrix;
}

class Solid final : public Ogre::SimpleRenderable {
public:
    void _notifyCurrentCamera(Ogre::Camera* camera) override {
        SimpleRenderable::_notifyCurrentCamera(camera);
        // Without a far mesh m_isFar keeps the false that SetMesh gave it, so getRenderOperation
        // doesn't follow a null m_far.
        if (!m_far) return;
        const bool isSun = camera->getProjectionType() == Ogre::PT_ORTHOGRAPHIC;
        // Both sides are squared, which spares the root: a far distance of 30 switches beyond 900.
        // An orthographic camera takes the far mesh at any distance.
        m_isFar = isSun || getSquaredViewDepth(camera) > m_farDistance * m_farDistance;
    }
    void getRenderOperation(Ogre::RenderOperation& operation) override {
        operation = (m_isFar ? m_far : m_near)->m_operation;
    }
    unsigned short getNumWorldTransforms() const override {
        return static_cast<unsigned short>(m_bones.empty() ? 1 : m_bones.size());
    }
    void getWorldTransforms(Ogre::Matrix4* matrices) const override {
        if (m_bones.empty()) *matrices = _getParentNodeFullTransform();
        else std::ranges::copy(m_bones, matrices);
    }
    // A sphere around the node's origin, not the box's centre, that still holds the whole box:
    // half size (1, 2, 2) and centre (0, 2, 0) give 3 + 2 = 5.
    Ogre::Real getBoundingRadius() const override { return mBox.getHalfSize().length() + mBox.getCenter().length(); }
    Ogre::Real getSquaredViewDepth(const Ogre::Camera* camera) const override {
        return getWorldBoundingBox().getCenter().squaredDistance(camera->getDerivedPosition());
    }
    bool preRender(Ogre::SceneManager*, Ogre::RenderSystem* system) override {
        if (m_picture) system->_setTexture(1, true, m_picture);
        return true;
    }

    Geometry* m_near = nullptr;
    Geometry* m_far = nullptr;
    float m_farDistance = 0;
    bool m_isFar = false;
    std::vector<Ogre::Affine3> m_bones;
    Ogre::TexturePtr m_picture;
};

Ogre::uint8 QueueOf(const std::string& surface, bool isSeeThrough) {
    // Ogre draws lower groups first: main, then 6, then 8. Shade is tested first, so it stays in 6
    // even when it is see-through.
    if (surface == "shade") return Ogre::RENDER_QUEUE_6;
    return surface == "glow" || isSeeThrough ? Ogre::RENDER_QUEUE_8 : Ogre::RENDER_QUEUE_MAIN;
}

class DrawnMesh final : public Drawn {
public:
    DrawnMesh() { Attach(*m_solid); }
    void Drop() override {
        // The Solid goes while its node is still known, as a movable object detaches itself from
        // its node when destroyed.
        m_solid.reset();
        Drawn::Drop();
    }

    void Update(Renderer& renderer) override {
        auto& mesh = static_cast<MeshRenderer&>(renderer);
        const bool isVisible =
            mesh.m_isVisible && mesh.m_near && !mesh.m_near->indices.empty() && mesh.m_material.colour.a > 0;
        SetVisible(isVisible);
        if (!isVisible) return;
        SetMesh(mesh);
        Place(renderer.GetObject().GetDrawnPose());
        if (const auto* figure = dynamic_cast<const FigureRenderer*>(&renderer)) SetBones(*figure);
    }

private:
    void SetBones(const FigureRenderer& figure) {
        m_solid->m_bones.resize(static_cast<std::size_t>(figure.m_near->bones));
        for (std::size_t i = 0; i < m_solid->m_bones.size(); ++i) {
            const Object* bone = i < figure.m_bones.size() ? figure.m_bones[i].Get() : nullptr;
            const bool isVisible = bone && bone->IsActive();
            // Bones are in world space and replace the node's transform. A zero matrix draws all
            // vertices that hang on a missing or inactive bone alone into one point, so that part
            // vanishes.
            m_solid->m_bones[i] = isVisible ? ToMatrix(bone->GetDrawnPose()) : Ogre::Affine3::ZERO;
        }
    }

    void SetMesh(MeshRenderer& mesh) {
        const Material& material = mesh.m_material;
        const bool isSeeThrough = material.colour.a < 0.995f;
        m_solid->setCustomParameter(ToneParameter, ToTone(material.colour));
        m_solid->setCustomParameter(ShiftParameter, {material.offset.x, material.offset.y, 0, 0});
        m_solid->m_picture = material.picture ? TextureOf(*material.picture) : nullptr;
        SetFlags(*m_solid, mesh, mesh.m_hasShadow && !isSeeThrough);
        m_solid->setRenderQueueGroupAndPriority(QueueOf(mesh.m_near->surface, isSeeThrough),
                                                static_cast<Ogre::ushort>(100 + mesh.m_order));
        // Everything above is set at each visible update. The lookups below wait for a new mesh
        // version, or for the alpha to cross 0.995, because the material depends on it.
        if (m_version == mesh.m_version && m_isSeeThrough == isSeeThrough) return;
        m_version = mesh.m_version;
        m_isSeeThrough = isSeeThrough;
        m_near = mesh.m_near;
        m_far = mesh.m_far;
        m_solid->m_near = &GeometryOf(*m_near);
        m_solid->m_far = m_far ? &GeometryOf(*m_far) : nullptr;
        m_solid->m_isFar = false;
        m_solid->m_farDistance = mesh.m_farDistance;
        m_solid->setBoundingBox(m_solid->m_near->m_box);
        m_solid->setMaterial(GetSurfaces().Find(m_near->surface, m_near->bones > 0, isSeeThrough));
    }

    std::unique_ptr<Solid> m_solid = std::make_unique<Solid>();
    MeshRef m_near, m_far; // held as long as they are drawn
    int m_version = -1;
    bool m_isSeeThrough = false;
};

} // namespace

std::shared_ptr<Drawn> MeshRenderer::MakeDrawn() { return std::make_shared<DrawnMesh>(); }

void MeshRenderer::SetMesh(MeshRef near, MeshRef far, float farDistance) {
    m_near = std::move(near);
    m_far = std::move(far);
    m_farDistance = farDistance;
    ++m_version;
}

} // namespace engine
