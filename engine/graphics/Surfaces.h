#pragma once
// The materials of all surfaces, and the light that falls on them.
//   lit     solids: the vertices' colour, gloss and glow
//   matt    scenery without gloss, far cheaper
//   ground  the same with a fine grain
//   sign    a picture, by the places that QuadUV gives
//   ink     flat colours, whatever the light: shapes as comics draw them
//   sky     a dome around the camera
//   glow    light of its own: flames, pools of light
//   shade   darkens what lies below: the ground under a bike
//   puff, spark, trail, picture   flat ones, for particles, trails and sprites
#include "Drawing.h"

#include <OgreGpuProgramParams.h>

#include <map>

namespace engine {

struct Lamp {
    Vec3 place;
    float range;
    Colour colour;
};

class Surfaces {
public:
    Surfaces();
    ~Surfaces();
    // See-through is for solids that fade in and out. An unknown name gives "lit", logged once.
    const Ogre::MaterialPtr& Find(const std::string& surface, bool isJointed = false, bool isSeeThrough = false);
    void SetMood(const Mood& mood);
    void SetLamps(const std::vector<Lamp>& lamps);
    void SetTime(float seconds);
    void SetShadow(const Ogre::Matrix4& projection, bool isOn);
    const Ogre::TexturePtr& GetShadowMap() const { return m_shadowMap; }
    void SetRush(float rush);
    // With `smooth` given, the scheme "smooth" draws the picture into that and the window shows the result.
    Ogre::MaterialPtr MakeFinish(const Ogre::TexturePtr& picture, const Ogre::TexturePtr& smooth, bool hasPolish);
    // The 2D overlay's material comes without programs.
    void AddFlatPrograms(Ogre::Material& material);

private:
    Ogre::MaterialPtr Make(const std::string& surface, bool isJointed, bool isSeeThrough);
    void AddTextures(Ogre::Pass& pass, const std::string& surface) const;
    void SetPrograms(Ogre::Pass& pass, const std::string& vertex, const std::string& fragment,
                     const std::string& defines);

    std::map<std::string, Ogre::MaterialPtr> m_materials;
    Ogre::GpuSharedParametersPtr m_light;
    Ogre::TexturePtr m_noise, m_puff, m_spark, m_white, m_shadowMap;
};

// Indices of the shader values that each renderer has for itself. The shift of a picture also carries the mesh's rim.
constexpr std::size_t ToneParameter = 0, ShiftParameter = 1, BonesParameter = 2;

} // namespace engine
