#include "Surfaces.h"

#include "Chance.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <OgreGpuProgramManager.h>
#include <OgreHardwarePixelBuffer.h>
#include <OgreHighLevelGpuProgram.h>
#include <OgreHighLevelGpuProgramManager.h>
#include <OgreMaterialManager.h>
#include <OgrePass.h>
#include <OgreTechnique.h>
#include <OgreTextureManager.h>

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {

namespace {

constexpr int ShadowMapSize = 2048;
constexpr std::size_t MostLamps = 4;

enum class Blend { None, Alpha, Add, Cover, Darken };

struct Recipe {
    const char* name;
    const char* vertex;
    const char* fragment;
    const char* defines;
    Blend blend;
    bool isSolid;
};
const Recipe recipes[] = {
    {"lit", "solid", "solid", "", Blend::None, true},
    {"matt", "matt", "matt", "", Blend::None, true},
    {"ground", "matt", "matt", "#define GROUND\n", Blend::None, true},
    {"sign", "solid", "solid", "#define SIGN\n", Blend::None, true},
    {"sky", "solid", "sky", "", Blend::None, false},
    {"ink", "solid", "ink", "", Blend::None, false},
    {"glow", "solid", "glow", "", Blend::Cover, false},
    {"shade", "solid", "shade", "", Blend::Darken, false},
    {"puff", "flat", "flat", "", Blend::Alpha, false},
    {"picture", "flat", "flat", "", Blend::Alpha, false},
    {"notice", "flat", "flat", "", Blend::Alpha, false}, // drawn over everything
    {"spark", "flat", "flat", "#define LIGHT\n", Blend::Add, false},
    {"trail", "flat", "flat", "#define LIGHT\n", Blend::Add, false},
};

// Each solid has a program without lamps, one with them and one for slow machines: in a common program, unused parts
// would still cost time for every pixel.
struct Scheme {
    const char* name;
    const char* defines;
    bool isForSolids;
};
const Scheme Schemes[] = {
    {"Default", "", false}, {"lamps", "#define LAMPS\n", true}, {"plain", "#define PLAIN\n", true}};

Ogre::Pass& AddPass(Ogre::Material& material, const char* scheme) {
    Ogre::Technique& technique = *material.createTechnique();
    technique.setSchemeName(scheme);
    return *technique.createPass();
}

const Recipe& RecipeOf(const std::string& surface) {
    for (const Recipe& recipe : recipes)
        if (surface == recipe.name) return recipe;
    LogOnce("There is no surface called " + surface);
    return recipes[0];
}

void SetBlend(Ogre::Pass& pass, Blend blend) {
    switch (blend) {
    case Blend::None: return;
    case Blend::Alpha: pass.setSceneBlending(Ogre::SBF_SOURCE_ALPHA, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA); break;
    case Blend::Add: pass.setSceneBlending(Ogre::SBF_ONE, Ogre::SBF_ONE); break;
    case Blend::Cover: pass.setSceneBlending(Ogre::SBF_ONE, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA); break;
    case Blend::Darken: pass.setSceneBlending(Ogre::SBF_ZERO, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA); break;
    }
    pass.setDepthWriteEnabled(false);
    pass.setCullingMode(Ogre::CULL_NONE);
}

Ogre::TexturePtr MakeSquare(const std::string& name, int size, const std::vector<std::uint32_t>& pixels,
                            bool hasLevels) {
    auto texture = Ogre::TextureManager::getSingleton().createManual(
        name, Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D, static_cast<Ogre::uint>(size), static_cast<Ogre::uint>(size),
        hasLevels ? Ogre::MIP_UNLIMITED : 0, Ogre::PF_BYTE_RGBA,
        Ogre::TU_STATIC | (hasLevels ? Ogre::TU_AUTOMIPMAP : 0));
    const auto side = static_cast<Ogre::uint32>(size);
    texture->getBuffer()->blitFromMemory(
        {side, side, 1, Ogre::PF_BYTE_RGBA, const_cast<std::uint32_t*>(pixels.data())});
    return texture;
}

// A cloudy noise that repeats without seams: the ground's grain and, stretched, the clouds.
Ogre::TexturePtr MakeNoise() {
    constexpr std::size_t Size = 256;
    std::vector<float> sum(Size * Size);
    std::uint32_t seed = 7;
    float weight = 0.5f;
    for (std::size_t cells = 8; cells <= 128; cells *= 2, weight *= 0.62f) {
        std::vector<float> values(cells * cells);
        for (float& value : values) value = static_cast<float>(Roll(seed)) / 4294967296.0f;
        const auto at = [&](std::size_t x, std::size_t y) { return values[y % cells * cells + x % cells]; };
        for (std::size_t i = 0; i < sum.size(); ++i) {
            const std::size_t x = i % Size * cells, y = i / Size * cells, left = x / Size, top = y / Size;
            float u = static_cast<float>(x % Size) / Size, v = static_cast<float>(y % Size) / Size;
            u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
            sum[i] += weight * Lerp(Lerp(at(left, top), at(left + 1, top), u),
                                    Lerp(at(left, top + 1), at(left + 1, top + 1), u), v);
        }
    }
    std::vector<std::uint32_t> pixels(sum.size());
    std::ranges::transform(sum, pixels.begin(), [](float value) {
        const float grey = (value / 1.18f - 0.5f) * 1.5f + 0.5f;
        return Pack({grey, grey, grey});
    });
    return MakeSquare("noise", Size, pixels, true);
}

// A white picture by its opacity at x, y from -1 to 1.
template <class Opacity>
Ogre::TexturePtr MakeSprite(const std::string& name, Opacity opacity) {
    constexpr int Size = 64;
    std::vector<std::uint32_t> pixels(Size * Size);
    const auto place = [](int pixel) { return (static_cast<float>(pixel) + 0.5f) / Size * 2 - 1; };
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x)
            pixels[static_cast<std::size_t>(y) * Size + static_cast<std::size_t>(x)] =
                Pack({1, 1, 1, opacity(place(x), place(y))});
    return MakeSquare(name, Size, pixels, true);
}

float PuffAt(float x, float y) { // a cluster of soft balls
    float soft = 0;
    for (int k = 0; k < 6; ++k) {
        const float angle = static_cast<float>(k) * 2.4f, from = k ? 0.38f : 0, radius = k ? 0.52f : 0.6f;
        const float far = std::hypot(x - from * std::cos(angle), y - from * std::sin(angle)) / radius;
        soft = std::max(soft, Clamp01(1 - far * far));
    }
    return soft * (0.8f - 0.2f * y);
}

float SparkAt(float x, float y) {
    const float hot = Clamp01(1 - std::hypot(x, y));
    return hot * hot * hot + std::pow(hot, 9.0f);
}

Ogre::Vector3 Linear(const Colour& c, float strength = 1) {
    return Ogre::Vector3(c.r * c.r, c.g * c.g, c.b * c.b) * strength;
}

Ogre::GpuProgramPtr MakeProgram(const std::string& name, Ogre::GpuProgramType type, const std::string& defines) {
    const std::string title = name + (type == Ogre::GPT_VERTEX_PROGRAM ? ".vert" : ".frag");
    auto& programs = Ogre::HighLevelGpuProgramManager::getSingleton();
    const std::string id = title + "\n" + defines;
    if (auto known = programs.getByName(id, Ogre::RGN_INTERNAL)) return known;
    const std::string source = ReadFile(GameFolder() + "assets/shaders/" + title);
    if (source.empty()) throw std::runtime_error("assets/shaders/" + title + " is missing.");
    auto program = programs.createProgram(id, Ogre::RGN_INTERNAL, "glsl", type);
    program->setSource("#version 330\n" + defines + source);
    program->load();
    if (program->hasCompileError()) throw std::runtime_error("assets/shaders/" + title + " has an error.");
    return program;
}

} // namespace

Surfaces::Surfaces() {
    m_noise = MakeNoise();
    m_puff = MakeSprite("puff", PuffAt);
    m_spark = MakeSprite("spark", SparkAt);
    m_white = MakeSquare("white", 1, {0xFFFFFFFF}, false);
    m_shadowMap = Ogre::TextureManager::getSingleton().createManual("shadow", Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D,
                                                                    ShadowMapSize, ShadowMapSize, 0, Ogre::PF_DEPTH16,
                                                                    Ogre::TU_RENDERTARGET);
    m_light = Ogre::GpuProgramManager::getSingleton().createSharedParameters("light");
    for (const char* name : {"time", "grain", "fogDensity", "hasShadow", "stars", "clouds", "rush"})
        m_light->addConstantDefinition(name, Ogre::GCT_FLOAT1);
    for (const char* name : {"toSun", "sun", "skyTop", "skyHorizon", "skyGlow", "fromSky", "fromGround", "rim"})
        m_light->addConstantDefinition(name, Ogre::GCT_FLOAT3);
    m_light->addConstantDefinition("shadowProj", Ogre::GCT_MATRIX_4X4);
    m_light->addConstantDefinition("lampCount", Ogre::GCT_INT1);
    m_light->addConstantDefinition("lampPlace", Ogre::GCT_FLOAT4, MostLamps);
    m_light->addConstantDefinition("lampColour", Ogre::GCT_FLOAT4, MostLamps);
    SetLamps({});
}

Surfaces::~Surfaces() = default;

void Surfaces::SetMood(const Mood& mood) {
    m_light->setNamedConstant("toSun", ToOgre(Normalise(mood.toSun)));
    m_light->setNamedConstant("sun", Linear(mood.sun, mood.sunStrength));
    m_light->setNamedConstant("skyTop", Linear(mood.skyTop));
    m_light->setNamedConstant("skyHorizon", Linear(mood.skyHorizon));
    m_light->setNamedConstant("skyGlow", Linear(mood.skyGlow));
    m_light->setNamedConstant("fromSky", Linear(mood.fromSky, mood.fromSky.a));
    m_light->setNamedConstant("fromGround", Linear(mood.fromGround, mood.fromGround.a));
    m_light->setNamedConstant("rim", Linear(mood.rim, mood.rim.a));
    m_light->setNamedConstant("fogDensity", mood.fogDensity);
    m_light->setNamedConstant("grain", mood.grain);
    m_light->setNamedConstant("stars", mood.stars);
    m_light->setNamedConstant("clouds", mood.clouds);
}

void Surfaces::SetTime(float seconds) { m_light->setNamedConstant("time", seconds); }

void Surfaces::SetRush(float rush) { m_light->setNamedConstant("rush", rush); }

void Surfaces::SetLamps(const std::vector<Lamp>& lamps) {
    std::array<Ogre::Vector4, MostLamps> places{}, colours{};
    const std::size_t count = std::min(lamps.size(), MostLamps);
    for (std::size_t i = 0; i < count; ++i) {
        places[i] = Ogre::Vector4(ToOgre(lamps[i].place), 1 / std::max(lamps[i].range, 0.01f));
        colours[i] = Ogre::Vector4(Linear(lamps[i].colour, lamps[i].colour.a), 0);
    }
    m_light->setNamedConstant("lampCount", static_cast<int>(count));
    m_light->setNamedConstant("lampPlace", places[0].ptr(), 4 * MostLamps);
    m_light->setNamedConstant("lampColour", colours[0].ptr(), 4 * MostLamps);
}

void Surfaces::SetShadow(const Ogre::Matrix4& projection, bool isOn) {
    m_light->setNamedConstant("shadowProj", projection);
    m_light->setNamedConstant("hasShadow", isOn ? 1.0f : 0.0f);
}

void Surfaces::SetPrograms(Ogre::Pass& pass, const std::string& vertex, const std::string& fragment,
                           const std::string& defines) {
    pass.setVertexProgram(MakeProgram(vertex, Ogre::GPT_VERTEX_PROGRAM, defines)->getName());
    pass.setFragmentProgram(MakeProgram(fragment, Ogre::GPT_FRAGMENT_PROGRAM, defines)->getName());
    for (const auto& values : {pass.getVertexProgramParameters(), pass.getFragmentProgramParameters()}) {
        values->setIgnoreMissingParams(true);
        values->setNamedAutoConstant("worldViewProj", Ogre::GpuProgramParameters::ACT_WORLDVIEWPROJ_MATRIX);
        values->setNamedAutoConstant("viewProj", Ogre::GpuProgramParameters::ACT_VIEWPROJ_MATRIX);
        values->setNamedAutoConstant("world", Ogre::GpuProgramParameters::ACT_WORLD_MATRIX);
        values->setNamedAutoConstant("bones", Ogre::GpuProgramParameters::ACT_CUSTOM, BonesParameter);
        values->setNamedAutoConstant("eye", Ogre::GpuProgramParameters::ACT_CAMERA_POSITION);
        values->setNamedAutoConstant("tone", Ogre::GpuProgramParameters::ACT_CUSTOM, ToneParameter);
        values->setNamedAutoConstant("shift", Ogre::GpuProgramParameters::ACT_CUSTOM, ShiftParameter);
        values->setNamedConstant("shadowMap", 0);
        values->setNamedConstant("sheet", 1);
        values->addSharedParameters(m_light);
    }
}

const Ogre::MaterialPtr& Surfaces::Find(const std::string& surface, bool isJointed, bool isSeeThrough) {
    const std::string name = surface + (isJointed ? " jointed" : "") + (isSeeThrough ? " see-through" : "");
    auto& material = m_materials[name];
    if (!material) material = Make(surface, isJointed, isSeeThrough);
    return material;
}

Ogre::MaterialPtr Surfaces::Make(const std::string& surface, bool isJointed, bool isSeeThrough) {
    const Recipe& recipe = RecipeOf(isJointed ? "lit" : surface); // figures are always "lit"
    const std::string joints = isJointed ? "#define JOINTED\n" : "";
    const Blend blend = isSeeThrough && recipe.blend == Blend::None ? Blend::Alpha : recipe.blend;
    auto material = Ogre::MaterialManager::getSingleton().create(surface + joints + (isSeeThrough ? "see-through" : ""),
                                                                 Ogre::RGN_INTERNAL);
    material->removeAllTechniques();
    for (const Scheme& scheme : Schemes) {
        if (scheme.isForSolids && !recipe.isSolid) continue;
        Ogre::Pass& pass = AddPass(*material, scheme.name);
        const bool isPlain = std::string_view(scheme.name) == "plain" && surface != "sign"; // signs keep their picture
        SetPrograms(pass, isPlain ? "plain" : recipe.vertex, isPlain ? "plain" : recipe.fragment,
                    recipe.defines + joints + scheme.defines);
        AddTextures(pass, surface);
        SetBlend(pass, blend);
        if (isSeeThrough && recipe.isSolid) { // or a fading figure would show its own back
            pass.setDepthWriteEnabled(true);
            pass.setCullingMode(Ogre::CULL_CLOCKWISE);
        }
        if (surface == "notice") pass.setDepthCheckEnabled(false);
        if (surface == "sky") {
            pass.setDepthWriteEnabled(false);
            pass.setCullingMode(Ogre::CULL_NONE);
        }
    }
    if (recipe.isSolid) {
        Ogre::Pass& cast = AddPass(*material, "shadow");
        SetPrograms(cast, "shadow", "shadow", joints);
        cast.setDepthBias(-1.5f, -2.5f); // away from the sun, or everything stands in its own shadow
    }
    material->load();
    return material;
}

void Surfaces::AddTextures(Ogre::Pass& pass, const std::string& surface) const {
    auto* shadow = pass.createTextureUnitState();
    shadow->setTexture(m_shadowMap);
    shadow->setTextureAddressingMode(Ogre::TextureUnitState::TAM_CLAMP);
    shadow->setTextureFiltering(Ogre::FO_LINEAR, Ogre::FO_LINEAR, Ogre::FO_NONE);
    shadow->setTextureCompareEnabled(true);
    shadow->setTextureCompareFunction(Ogre::CMPF_LESS_EQUAL);
    auto* sheet = pass.createTextureUnitState();
    sheet->setTexture(surface == "puff"                         ? m_puff
                      : surface == "spark"                      ? m_spark
                      : surface == "ground" || surface == "sky" ? m_noise
                                                                : m_white);
    sheet->setTextureFiltering(surface == "ground" ? Ogre::TFO_BILINEAR : Ogre::TFO_TRILINEAR);
}

Ogre::MaterialPtr Surfaces::MakeFinish(const Ogre::TexturePtr& picture, const Ogre::TexturePtr& smooth,
                                       bool hasPolish) {
    auto& materials = Ogre::MaterialManager::getSingleton();
    if (const auto known = materials.getByName("finish", Ogre::RGN_INTERNAL)) materials.remove(known);
    auto material = materials.create("finish", Ogre::RGN_INTERNAL);
    material->removeAllTechniques();
    const auto add = [&](const char* scheme, const char* fragment, const std::string& defines,
                         const Ogre::TexturePtr& source, Ogre::TextureFilterOptions filter) {
        Ogre::Pass& pass = AddPass(*material, scheme);
        SetPrograms(pass, "finish", fragment, defines);
        pass.getFragmentProgramParameters()->setNamedConstant("sheet", 0);
        pass.setDepthCheckEnabled(false);
        pass.setDepthWriteEnabled(false);
        pass.setCullingMode(Ogre::CULL_NONE);
        auto* sheet = pass.createTextureUnitState();
        sheet->setTexture(source);
        sheet->setTextureFiltering(filter);
        sheet->setTextureAddressingMode(Ogre::TextureUnitState::TAM_CLAMP);
    };
    add("Default", "finish", hasPolish ? "#define POLISH\n" : "", smooth ? smooth : picture, Ogre::TFO_BILINEAR);
    if (smooth) add("smooth", "smooth", "", picture, Ogre::TFO_NONE);
    material->load();
    return material;
}

void Surfaces::AddFlatPrograms(Ogre::Material& material) {
    Ogre::Pass& pass = *material.getTechnique(0)->getPass(0);
    SetPrograms(pass, "flat", "flat", "");
    pass.getFragmentProgramParameters()->setNamedConstant("sheet", 0);
    material.load();
}

} // namespace engine
