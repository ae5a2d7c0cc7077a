#include "WarmUp.h"

#include "Eye.h"
#include "Picture.h"
#include "Surfaces.h"

#include <OgreSceneManager.h>
#include <imgui.h>

namespace engine {

namespace {

struct Order {
    const char* surface;
    bool isJointed, isSeeThrough;
};
const Order Orders[] = {{"lit", false, false},    {"lit", true, false},    {"matt", false, false},
                        {"ground", false, false}, {"sign", false, false},  {"glow", false, false},
                        {"ink", false, false},    {"shade", false, false}, {"puff", false, false},
                        {"spark", false, false},  {"trail", false, false}, {"picture", false, false},
                        {"lit", true, true},      {"lit", false, true}};

// Drivers also compile anew for textures whose sides are no powers of two, and for their mipmaps.
constexpr int Sides[][2] = {{8, 8}, {8, 6}, {6, 8}, {6, 6}};

MeshRef MakeSpeck(int bones) {
    MeshBuilder mesh;
    mesh.Triangle(Vec3(0), Vec3(0), Vec3(0));
    return mesh.Build("lit", bones);
}

} // namespace

class WarmUp::Speck final : public Ogre::SimpleRenderable {
public:
    Speck() {
        mBox.setInfinite();
        setVisibilityFlags(0); // until it has a surface
        setCustomParameter(ToneParameter, {1, 1, 1, 1});
    }
    void Take(const Mesh& mesh, const Ogre::MaterialPtr& material) {
        mRenderOp = GeometryOf(mesh).m_operation;
        setMaterial(material);
        setVisibilityFlags(WarmUpMask | PortraitMask);
    }
    Ogre::Real getBoundingRadius() const override { return 0; }
    Ogre::Real getSquaredViewDepth(const Ogre::Camera*) const override { return 0; }
};

WarmUp::WarmUp()
    : m_speck(std::make_unique<Speck>()), m_rigid(MakeSpeck(0)), m_jointed(MakeSpeck(1)),
      m_node(GetScene().getRootSceneNode()->createChildSceneNode()) {
    m_node->attachObject(m_speck.get());
}

WarmUp::~WarmUp() {
    m_speck.reset();
    GetScene().destroySceneNode(m_node);
}

bool WarmUp::Next() {
    if (m_next == std::size(Orders)) return false;
    const Order& order = Orders[m_next++];
    m_speck->Take(order.isJointed ? *m_jointed : *m_rigid,
                  GetSurfaces().Find(order.surface, order.isJointed, order.isSeeThrough));
    const auto [wide, high] = Sides[m_next % std::size(Sides)];
    Object nothing("Portrait");
    m_portrait = RenderPicture(nothing, {.pixelsWide = wide, .pixelsHigh = high});
    return true;
}

void WarmUp::Paint() const {
    const auto texture = ImTextureID(TextureOf(*m_portrait)->getHandle());
    ImGui::GetBackgroundDrawList()->AddImage(texture, {0, 0}, {0, 0});
}

} // namespace engine
