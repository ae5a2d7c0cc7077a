#include "EffectLook.h"

#include "Burst.h"
#include "EnvironmentVfxInfo.h"
#include "Pieces.h"
#include "VFXObject.h"
#include "engine/core/Template.h"
#include "engine/graphics/Renderers.h"
#include "game/audio/SoundController.h"
#include "game/looks/LookFile.h"
#include "game/shell/settings/QualityIdentifier.h"

#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr int MostBones = 24;       // of a figure
constexpr float SlowDetail = 0.5f;  // of the particles and pieces on slow devices
constexpr float BeforeRing = 0.08f; // metres: in one plane, a star and the ring around it would flicker

bool IsSlow() { return QualityControl::QualityIdentifier::IsWeakDevice(); }
int Thin(int count) { return IsSlow() ? static_cast<int>(std::ceil(static_cast<float>(count) * SlowDetail)) : count; }

class EffectSound : public Component {
public:
    std::string m_event;
    void OnEnable() override { SoundController::pInstance()->m_SoundHelper.PlayOneShotSFX(m_event, &GetObject()); }
};

class GroundColour : public Component { // on the object of particles
public:
    void OnEnable() override {
        if (const EnvironmentVfxInfo* track = EnvironmentVfxInfo::Current())
            GetObject().Get<Particles>()->m_material.colour = track->m_dust;
    }
};

std::vector<Colour> ReadColours(const std::vector<std::string>& texts) {
    std::vector<Colour> colours;
    for (const std::string& text : texts) colours.push_back(ReadColour(text));
    return colours;
}

// A rotation whose up points that way.
Quat Toward(Vec3 way) {
    way = Normalise(way);
    const Vec3 aside = std::abs(way.x) > 0.9f ? Vec3(0, 0, 1) : Vec3(1, 0, 0);
    return LookRotation(glm::cross(aside, way), way);
}

ParticleLook ToParticles(const CloudLook& look) {
    const float slow = IsSlow() ? SlowDetail : 1;
    return {.surface = look.surface,
            .start = ReadColour(look.start),
            .end = ReadColour(look.end),
            .lifeLow = look.lifeLow,
            .lifeHigh = look.lifeHigh,
            .speedLow = look.speedLow,
            .speedHigh = look.speedHigh,
            .angle = look.angle,
            .startSize = look.size,
            .growth = look.growth,
            .pull = look.staysBehind ? look.pull : glm::inverse(Toward(look.way)) * look.pull,
            .rate = look.rate * slow,
            .burst = Thin(look.burst),
            .most = look.burst + static_cast<int>(look.rate * look.lifeHigh) + 1,
            .seconds = look.seconds,
            .isLooping = look.seconds == 0,
            .isInWorld = look.staysBehind};
}

void AddCloud(Part& effect, const CloudLook& look) {
    Part& cloud = effect.Child("Cloud");
    cloud.pose.rotation = Toward(look.way);
    cloud.Add<Particles>([particles = ToParticles(look)](Particles& made) { made.m_look = particles; });
    if (look.isOfGround) cloud.Add<GroundColour>();
}

void AddBurst(Part& effect, const BurstLook& look) {
    const auto frames = MakeBurstFrames(look.shape, ReadColours(look.colours));
    effect.Child("Burst").Add<MeshRenderer>().Add<Burst>([look, frames](Burst& burst) {
        burst.m_place = look.place;
        burst.m_renderer = burst.GetObject().Get<MeshRenderer>();
        burst.m_renderer->m_hasShadow = false;
        burst.m_frames = frames;
        burst.m_size = look.size;
        burst.m_at = look.at;
        burst.m_seconds = look.seconds;
        burst.m_nearer = look.nearer + (frames.size() == 1 ? BeforeRing : 0);
        burst.m_liesFlat = look.liesFlat;
        burst.m_isUpright = look.shape == "plus";
    });
}

void AddPieces(Part& effect, const PiecesLook& look, int count) {
    if (count > MostBones) AddPieces(effect, look, count - MostBones);
    count = std::min(count, MostBones);
    Part& pieces = effect.Child("Pieces");
    const MeshRef mesh = MakePieces(look.shape, ReadColours(look.colours), look.size, count);
    for (int i = 0; i < count; ++i) pieces.Child("Piece");
    pieces.Add<FigureRenderer>([mesh](FigureRenderer& figure) {
        figure.SetMesh(mesh);
        figure.m_hasShadow = false;
        const Object& parent = figure.GetObject();
        for (std::size_t i = 0; i < parent.GetChildCount(); ++i) figure.m_bones.push_back(&parent.GetChild(i));
    });
    pieces.Add<Pieces>([look](Pieces& made) {
        made.m_seconds = look.seconds;
        made.m_speedLow = look.speedLow;
        made.m_speedHigh = look.speedHigh;
        made.m_angle = look.angle;
        made.m_spin = look.spin;
        made.m_way = Toward(look.way);
        made.m_pull = look.pull;
    });
}

Part MakeEffect(const std::string& name, const EffectLook& look) {
    Part effect(name);
    effect.isActive = false; // until it plays
    effect.Add<VFXObject>([look](VFXObject& object) {
        object.m_KillTime = look.seconds;
        object.m_isSticky = look.isSticky;
        object.m_keepWorldRotationFixed = look.staysUpright;
    });
    if (!look.sound.empty()) effect.Add<EffectSound>([look](EffectSound& sound) { sound.m_event = look.sound; });
    const auto add = [&effect](const auto& parts, auto addPart) {
        for (const auto& part : parts)
            if (!part.isExtra || !IsSlow()) addPart(effect, part);
    };
    add(look.bursts, &AddBurst);
    add(look.clouds, &AddCloud);
    add(look.pieces, [](Part& part, const PiecesLook& pieces) { AddPieces(part, pieces, Thin(pieces.count)); });
    return effect;
}

} // namespace

void DefineEffects() {
    for (const auto& [name, look] : ReadLooks<EffectLook>("effects"))
        DefineTemplate("Effects/" + name, [name = name, look = look] { return MakeEffect(name, look); });
}
