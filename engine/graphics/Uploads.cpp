// Meshes and pictures in the graphics memory.
#include "Drawing.h"
#include "Picture.h"
#include "Stage.h"

#include <OgreHardwareBufferManager.h>
#include <OgreHardwarePixelBuffer.h>
#include <OgreTextureManager.h>

#include <algorithm>

namespace engine {

namespace {

std::vector<Upload*>& Uploads() {
    static auto& uploads = *new std::vector<Upload*>; // statics of the game may still hold some at the very end
    return uploads;
}

class PictureUpload final : public Upload {
public:
    explicit PictureUpload(const Ogre::TexturePtr& texture) : m_texture(texture) {}
    ~PictureUpload() override { Drop(); }
    void Drop() override {
        if (m_texture) Ogre::TextureManager::getSingleton().remove(m_texture);
        m_texture.reset();
    }
    Ogre::TexturePtr m_texture;
};

std::uint32_t ToGrey(std::uint32_t pixel) {
    const std::uint32_t light = ((pixel & 255) * 77 + (pixel >> 8 & 255) * 150 + (pixel >> 16 & 255) * 29) >> 8;
    return (pixel & 0xFF000000) | light << 16 | light << 8 | light;
}

Ogre::TexturePtr MakeTexture(const Picture& picture, bool isGrey) {
    static std::uint64_t count = 0;
    const bool isTarget = picture.pixels.empty();
    const auto width = static_cast<Ogre::uint32>(picture.width), height = static_cast<Ogre::uint32>(picture.height);
    auto texture = Ogre::TextureManager::getSingleton().createManual(
        "picture " + std::to_string(++count), Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D, width, height,
        isTarget ? 0 : Ogre::MIP_UNLIMITED, Ogre::PF_BYTE_RGBA,
        isTarget ? Ogre::TU_RENDERTARGET : Ogre::TU_STATIC | Ogre::TU_AUTOMIPMAP);
    if (isTarget) return texture;
    std::vector<std::uint32_t> grey;
    if (isGrey) std::ranges::transform(picture.pixels, std::back_inserter(grey), ToGrey);
    const auto* pixels = isGrey ? grey.data() : picture.pixels.data();
    texture->getBuffer()->blitFromMemory({width, height, 1, Ogre::PF_BYTE_RGBA, const_cast<std::uint32_t*>(pixels)});
    return texture;
}

} // namespace

Upload::Upload() { Uploads().push_back(this); }
Upload::~Upload() { std::erase(Uploads(), this); }

std::size_t Upload::Count() { return Uploads().size(); }

void Upload::DropAll() {
    for (Upload* upload : Uploads()) upload->Drop();
}

const Ogre::TexturePtr& TextureOf(const Picture& picture, bool isGrey) {
    // A grey copy needs the pixels, which a picture of the renderer's own has not.
    auto& uploaded = isGrey && !picture.pixels.empty() ? picture.greyUploaded : picture.uploaded;
    auto* known = static_cast<PictureUpload*>(uploaded.get());
    if (!known || !known->m_texture) {
        auto made = std::make_shared<PictureUpload>(MakeTexture(picture, isGrey));
        known = made.get();
        uploaded = std::move(made);
    }
    return known->m_texture;
}

Geometry& GeometryOf(const Mesh& mesh) {
    auto* known = static_cast<Geometry*>(mesh.uploaded.get());
    if (!known || !known->m_operation.vertexData) {
        auto made = std::make_shared<Geometry>(mesh);
        known = made.get();
        mesh.uploaded = std::move(made);
    }
    return *known;
}

Geometry::Geometry(const Mesh& mesh) {
    struct Packed {
        float position[3], normal[3];
        std::uint32_t colour;
        float gloss, glow;
        std::uint8_t bone[4];
    };
    const bool isJointed = mesh.bones > 0;
    const std::size_t stride = isJointed ? sizeof(Packed) : offsetof(Packed, bone);
    std::vector<std::uint8_t> bytes(stride * mesh.vertices.size());
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
        const Mesh::Vertex& v = mesh.vertices[i];
        const Packed packed{{v.position.x, v.position.y, -v.position.z},
                            {v.normal.x, v.normal.y, -v.normal.z},
                            Pack(v.colour),
                            v.gloss,
                            v.glow,
                            {static_cast<std::uint8_t>(v.bone), 0, 0, 0}};
        std::memcpy(&bytes[i * stride], &packed, stride);
    }
    auto& buffers = Ogre::HardwareBufferManager::getSingleton();
    m_vertices = std::make_unique<Ogre::VertexData>();
    m_vertices->vertexCount = mesh.vertices.size();
    auto& layout = *m_vertices->vertexDeclaration;
    layout.addElement(0, offsetof(Packed, position), Ogre::VET_FLOAT3, Ogre::VES_POSITION);
    layout.addElement(0, offsetof(Packed, normal), Ogre::VET_FLOAT3, Ogre::VES_NORMAL);
    layout.addElement(0, offsetof(Packed, colour), Ogre::VET_UBYTE4_NORM, Ogre::VES_DIFFUSE);
    layout.addElement(0, offsetof(Packed, gloss), Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES);
    if (isJointed) layout.addElement(0, offsetof(Packed, bone), Ogre::VET_UBYTE4, Ogre::VES_BLEND_INDICES);
    auto vertices = buffers.createVertexBuffer(stride, mesh.vertices.size(), Ogre::HardwareBuffer::HBU_STATIC);
    vertices->writeData(0, bytes.size(), bytes.data(), true);
    m_vertices->vertexBufferBinding->setBinding(0, vertices);

    // Mirrored geometry turns its triangles round.
    std::vector<std::uint32_t> order(mesh.indices);
    for (std::size_t i = 0; i + 2 < order.size(); i += 3) std::swap(order[i + 1], order[i + 2]);
    const bool isSmall = mesh.vertices.size() < 65536;
    m_indices = std::make_unique<Ogre::IndexData>();
    m_indices->indexCount = order.size();
    m_indices->indexBuffer =
        buffers.createIndexBuffer(isSmall ? Ogre::HardwareIndexBuffer::IT_16BIT : Ogre::HardwareIndexBuffer::IT_32BIT,
                                  order.size(), Ogre::HardwareBuffer::HBU_STATIC);
    if (isSmall) {
        const std::vector<std::uint16_t> small(order.begin(), order.end());
        m_indices->indexBuffer->writeData(0, small.size() * 2, small.data(), true);
    } else {
        m_indices->indexBuffer->writeData(0, order.size() * 4, order.data(), true);
    }
    m_operation.vertexData = m_vertices.get();
    m_operation.indexData = m_indices.get();
    m_operation.useIndexes = true;
    m_operation.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
    const Vec3 low{mesh.low.x, mesh.low.y, mesh.high.z}, high{mesh.high.x, mesh.high.y, mesh.low.z};
    m_box.setExtents(ToOgre(low), ToOgre(high));
}

void Geometry::Drop() {
    m_operation = {};
    m_vertices.reset();
    m_indices.reset();
}

} // namespace engine
