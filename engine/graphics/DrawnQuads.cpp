#include "Drawing.h"
#include "Surfaces.h"

#include <OgreCamera.h>
#include <OgreHardwareBufferManager.h>
#include <OgreRenderQueue.h>
#include <OgreRenderSystem.h>

#include <bit>

namespace engine {

namespace {
constexpr std::size_t MostQuads = 16383; // what 16-bit indices reach
} // namespace

class DrawnQuads::Batch final : public Ogre::SimpleRenderable {
public:
    struct Vertex {
        float x, y, z;
        std::uint32_t colour;
        float u, v;
    };

    Batch() {
        mRenderOp.vertexData = &m_vertexData;
        mRenderOp.indexData = &m_indexData;
        mRenderOp.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
        auto& layout = *m_vertexData.vertexDeclaration;
        layout.addElement(0, 0, Ogre::VET_FLOAT3, Ogre::VES_POSITION);
        layout.addElement(0, 12, Ogre::VET_UBYTE4_NORM, Ogre::VES_DIFFUSE);
        layout.addElement(0, 16, Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES);
        mBox.setInfinite();
    }

    void Upload() {
        const std::size_t quads = std::min(m_vertices.size() / 4, MostQuads);
        if (quads > m_room) Grow(std::bit_ceil(std::max<std::size_t>(quads, 16)));
        if (quads) m_buffer->writeData(0, quads * 4 * sizeof(Vertex), m_vertices.data(), true);
        m_indexData.indexCount = quads * 6;
    }

    void _updateRenderQueue(Ogre::RenderQueue* queue) override {
        if (m_indexData.indexCount) SimpleRenderable::_updateRenderQueue(queue);
    }
    void getWorldTransforms(Ogre::Matrix4* matrix) const override { *matrix = Ogre::Matrix4::IDENTITY; }
    Ogre::Real getBoundingRadius() const override { return 0; }
    Ogre::Real getSquaredViewDepth(const Ogre::Camera* camera) const override {
        return m_centre.squaredDistance(camera->getDerivedPosition());
    }
    bool preRender(Ogre::SceneManager*, Ogre::RenderSystem* system) override {
        if (m_texture) system->_setTexture(1, true, m_texture);
        return true;
    }

    std::vector<Vertex> m_vertices;
    Ogre::TexturePtr m_texture;
    Ogre::Vector3 m_centre{0, 0, 0};

private:
    void Grow(std::size_t quads) {
        auto& buffers = Ogre::HardwareBufferManager::getSingleton();
        m_room = quads;
        m_buffer = buffers.createVertexBuffer(sizeof(Vertex), quads * 4,
                                              Ogre::HardwareBuffer::HBU_DYNAMIC_WRITE_ONLY_DISCARDABLE);
        m_vertexData.vertexBufferBinding->setBinding(0, m_buffer);
        m_vertexData.vertexCount = quads * 4;
        std::vector<std::uint16_t> order;
        for (std::size_t i = 0; i < quads * 4; i += 4)
            for (const std::size_t corner : {0, 1, 2, 0, 2, 3}) order.push_back(static_cast<std::uint16_t>(i + corner));
        m_indexData.indexBuffer = buffers.createIndexBuffer(Ogre::HardwareIndexBuffer::IT_16BIT, order.size(),
                                                            Ogre::HardwareBuffer::HBU_STATIC);
        m_indexData.indexBuffer->writeData(0, order.size() * 2, order.data(), true);
    }

    Ogre::VertexData m_vertexData;
    Ogre::IndexData m_indexData;
    Ogre::HardwareVertexBufferSharedPtr m_buffer;
    std::size_t m_room = 0;
};

DrawnQuads::DrawnQuads() : m_batch(std::make_unique<Batch>()) { Attach(*m_batch); }
DrawnQuads::~DrawnQuads() = default;

void DrawnQuads::Drop() {
    m_batch.reset();
    Drawn::Drop();
}

void DrawnQuads::Update(Renderer& renderer) {
    SetVisible(renderer.m_isVisible);
    if (!renderer.m_isVisible) return;
    m_batch->m_vertices.clear();
    Build(renderer, ViewOf(renderer.m_layer));
    m_batch->Upload();
    m_batch->m_texture = GetTexture(renderer);
    m_batch->m_centre = ToOgre(renderer.GetObject().GetWorldPose().position);
    m_batch->setMaterial(GetSurfaces().Find(GetSurface(renderer)));
    m_batch->setRenderQueueGroupAndPriority(Ogre::RENDER_QUEUE_8, static_cast<Ogre::ushort>(100 + renderer.m_order));
    SetFlags(*m_batch, renderer, false);
}

Ogre::TexturePtr DrawnQuads::GetTexture(const Renderer& renderer) const {
    return renderer.m_material.picture ? TextureOf(*renderer.m_material.picture) : nullptr;
}

void DrawnQuads::Quad(const Vec3 (&corners)[4], const Colour& start, const Colour& end, Vec2 uvLow, Vec2 uvHigh) {
    const float u[4] = {uvLow.x, uvLow.x, uvHigh.x, uvHigh.x}, v[4] = {uvHigh.y, uvLow.y, uvLow.y, uvHigh.y};
    const std::uint32_t from = Pack(start), to = Pack(end);
    for (int i = 0; i < 4; ++i)
        m_batch->m_vertices.push_back({corners[i].x, corners[i].y, -corners[i].z, i < 2 ? from : to, u[i], v[i]});
}

void DrawnQuads::Facing(const View& view, Vec3 centre, Vec2 halfSize, const Colour& colour, float angle) {
    const float c = std::cos(angle), s = std::sin(angle);
    const Vec3 side = (view.right * c + view.up * s) * halfSize.x, up = (view.up * c - view.right * s) * halfSize.y;
    Quad({centre - side - up, centre - side + up, centre + side + up, centre + side - up}, colour, colour);
}

} // namespace engine
