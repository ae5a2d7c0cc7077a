#pragma once
// The 3D library as the sources of this folder share it; nobody else includes this.
// The library's space is right-handed: z is mirrored on the way there.
#include "Mesh.h"
#include "Renderers.h"
#include "engine/core/Object.h"

#include <OgreMaterial.h>
#include <OgreQuaternion.h>
#include <OgreRenderOperation.h>
#include <OgreSceneNode.h>
#include <OgreSimpleRenderable.h>
#include <OgreTexture.h>

namespace engine {

inline Ogre::Vector3 ToOgre(Vec3 v) { return {v.x, v.y, -v.z}; }
inline Ogre::Quaternion ToOgre(const Quat& q) { return {q.w, -q.x, -q.y, q.z}; }
// Shaders work with squared colours, which is near enough to linear light.
inline Ogre::Vector4 ToTone(const Colour& c) { return {c.r * c.r, c.g * c.g, c.b * c.b, c.a}; }

class Surfaces;
// Those of the open window.
Ogre::SceneManager& GetScene();
Surfaces& GetSurfaces();

// Something that lives in the graphics memory but may be owned by the game: emptied when the window closes.
class Upload {
public:
    Upload();
    virtual ~Upload();
    Upload(const Upload&) = delete;
    virtual void Drop() = 0;
    static void DropAll();
    static std::size_t Count();
};

// A mesh in graphics memory.
class Geometry final : public Upload {
public:
    explicit Geometry(const Mesh& mesh);
    void Drop() override;
    Ogre::RenderOperation m_operation;
    Ogre::AxisAlignedBox m_box;

private:
    std::unique_ptr<Ogre::VertexData> m_vertices;
    std::unique_ptr<Ogre::IndexData> m_indices;
};
Geometry& GeometryOf(const Mesh& mesh);

const Ogre::TexturePtr& TextureOf(const Picture& picture, bool isGrey = false);
bool IsUploaded(const Picture& picture, bool isGrey);
void LimitTextures(int halvings);

// Where a camera stands and looks, for renderers that turn toward it.
struct View {
    Vec3 eye{0}, forward{0, 0, 1}, right{1, 0, 0}, up{0, 1, 0};
};
const View& ViewOf(int layer); // of the camera that shows this layer

// All that are enabled.
std::vector<Renderer*>& Renderers();
void Show(Renderer& renderer); // updates its Drawn, or makes it
std::vector<Light*>& Lights();

// A renderer's counterpart in the 3D library.
class Drawn : public Upload {
public:
    Drawn();
    ~Drawn() override;
    // Brings it up to date before each picture.
    virtual void Update(Renderer& renderer) = 0;
    void SetVisible(bool isVisible);
    void SetMarked(bool isMarked); // for a portrait
    void Drop() override;
    bool IsDropped() const { return !m_node; }

protected:
    void Place(const Pose& pose);
    void Attach(Ogre::MovableObject& object) { m_node->attachObject(&object); }
    static void SetFlags(Ogre::MovableObject& object, const Renderer& renderer, bool hasShadow);
    Ogre::SceneNode* m_node;

private:
    Pose m_placed;
    bool m_isVisible = true;
};

// Flat quads in world space that are made anew for each picture: particles, trails, lines, words.
class DrawnQuads : public Drawn {
public:
    DrawnQuads();
    ~DrawnQuads() override;
    void Drop() override;
    void Update(Renderer& renderer) final;

protected:
    virtual void Build(Renderer& renderer, const View& view) = 0;
    virtual const char* GetSurface(const Renderer&) const { return "picture"; }
    virtual Ogre::TexturePtr GetTexture(const Renderer& renderer) const; // none: the surface's own
    // Corners run round the quad from where the picture's lower left is: up, right, down.
    void Quad(const Vec3 (&corners)[4], const Colour& start, const Colour& end, Vec2 uvLow = {0, 0},
              Vec2 uvHigh = {1, 1});
    // Square to the view, turned by an angle in radians.
    void Facing(const View& view, Vec3 centre, Vec2 halfSize, const Colour& colour, float angle = 0);

private:
    class Batch;
    std::unique_ptr<Batch> m_batch;
};

} // namespace engine
