/*
 * Shows a superstar riding through an evening desert, with a camera of its own, while another
 * scene loads. OnCreate builds the scenery and the mount and keeps hold of the parts that move.
 * OnFrame leaves the rider near one spot and slides strips of scenery past, turning wheels and
 * posing the body to match. KeepMood holds the evening light in place and remembers the light it
 * replaces, which OnDisable gives back.
 */
#include "LoadingRide.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "game/looks/BikeLook.h"
#include "game/looks/MeshPart.h"
#include "game/looks/RiderLook.h"
#include "game/shell/GameManager.h"

#include <cmath>

using namespace engine;

REGISTER_COMPONENT(LoadingRide)

namespace {

constexpr float Speed = 17; // metres a second
// The first copy in each belt is built from this z; the rider stays near 0 and faces +z.
constexpr float Behind = -60;
constexpr Vec3 FarAway(0, 0, 6000); // from the scene that is being loaded, which is drawn as well

// Also serves as a mark: comparing the current mood with it tells whether another scene has set
// its own.
const Mood Evening{.toSun = {-0.80f, 0.20f, 0.56f},
                   .sun = Hex(0xFFD09A),
                   .skyTop = Hex(0x4A3FA0),
                   .skyHorizon = Hex(0xFF9A6E),
                   .skyGlow = Hex(0xFFD58A),
                   .fromSky = Hex(0xD2BEE6),
                   .fromGround = Hex(0xE89C70, 0.85f),
                   .rim = Hex(0xFFC27A),
                   .sunStrength = 1.9f,
                   .fogDensity = 0.0022f,
                   .shadowSpan = 24};

// A strip of scenery that moves past the rider and begins anew every `period` metres.
struct Belt {
    float period;
    int copies;
    void (*build)(MeshBuilder& mesh, float z);
};

void AddRoadLine(MeshBuilder& mesh, float z) {
    mesh.SetPaint({Hex(0xFFE9C8)});
    mesh.Box({-2.6f, 0.01f, z}, {0.10f, 0.01f, 1.3f});
    for (int i = 0; i < 4; ++i) { // the kerb
        mesh.SetPaint({i % 2 ? Hex(0xF2413B) : Hex(0xFFF1DC)});
        mesh.Box({-5.6f, 0.05f, z + static_cast<float>(i) * 1.5f}, {0.45f, 0.06f, 0.75f});
    }
}

void AddCactus(MeshBuilder& mesh, Vec3 foot, float size) {
    mesh.SetPaint({Hex(0x3F8A6A)});
    // Points are given for size 1 and scaled from the foot: at size 1.5 the top, at 2.4, comes to
    // 3.6 above it.
    const auto at = [&](float y, float z) { return foot + Vec3(0, y, z) * size; };
    mesh.Limb(at(0, 0), at(2.4f, 0), 0.26f * size, 0.2f * size);
    mesh.Limb(at(1.0f, 0), at(1.1f, 0.65f), 0.14f * size, 0.14f * size);
    mesh.Limb(at(1.1f, 0.65f), at(1.8f, 0.7f), 0.14f * size, 0.11f * size);
    mesh.Limb(at(1.4f, 0), at(1.5f, -0.6f), 0.13f * size, 0.13f * size);
    mesh.Limb(at(1.5f, -0.6f), at(2.0f, -0.62f), 0.13f * size, 0.1f * size);
}

void AddRoadside(MeshBuilder& mesh, float z) {
    AddCactus(mesh, {-11, 0, z + 6}, 1.1f);
    AddCactus(mesh, {-17, 0, z + 31}, 1.5f);
    AddCactus(mesh, {-9.5f, 0, z + 47}, 0.8f);
    mesh.SetPaint({Hex(0xB4583A)});
    mesh.Ball({-13, 0, z + 18}, {1.6f, 1.1f, 2.1f}, 7);
    mesh.Ball({-14.5f, 0, z + 20}, {1.2f, 0.8f, 1.3f}, 7);
    mesh.SetPaint({Hex(0x6A4A3C)}); // telegraph poles
    for (const float pole : {10.0f, 40.0f}) {
        mesh.Limb({-22, 0, z + pole}, {-22, 7, z + pole}, 0.16f, 0.12f, 6);
        mesh.Box({-22, 6.2f, z + pole}, {0.9f, 0.08f, 0.08f});
    }
}

void AddMesas(MeshBuilder& mesh, float z) {
    const float rocks[][4] = {
        {-95, 0, 26, 15}, {-120, 70, 34, 24}, {-85, 130, 15, 10}, {-130, 190, 40, 20}, {-100, 250, 20, 17}};
    for (const auto& [x, along, high, wide] : rocks)
        for (int band = 0; band < 3; ++band) {
            constexpr std::uint32_t colours[] = {0xA24A44, 0xC4603F, 0xE08A5A};
            // The rock 15 high and 10 wide gets bands starting at 0, 5 and 10, with widths 11.5,
            // 10.1 and 8.7. Each narrows to 0.92 of its width at its top, which is still more than
            // the next one has, so ledges remain.
            const float low = high * static_cast<float>(band) / 3,
                        width = wide * (1.15f - 0.14f * static_cast<float>(band));
            mesh.SetPaint({Hex(colours[band])});
            mesh.Loft({{{x, low, z + along}, width, width * 0.6f, 3},
                       {{x, low + high / 3, z + along}, width * 0.92f, width * 0.55f, 3}},
                      {0, 0, 1}, 9);
        }
}

// Period times copies is the length: 6 x 32 = 192 metres of road line, 60 x 4 = 240 of roadside,
// 300 x 3 = 900 of mesas. A build function has to repeat cleanly at its period: the four kerb
// stones, 1.5 metres apart, make up the 6 of a road line.
const Belt Belts[] = {{6, 32, AddRoadLine}, {60, 4, AddRoadside}, {300, 3, AddMesas}};

// All copies share one mesh, so OnFrame moves a whole belt by setting one position.
MeshRef MakeBelt(const Belt& belt) {
    MeshBuilder mesh;
    for (int i = 0; i < belt.copies; ++i) belt.build(mesh, Behind + static_cast<float>(i) * belt.period);
    return mesh.Build();
}

// Sand and road are plain surfaces without marks, so they can stand still while the belts move.
// The sand lies 0.03 lower, as two surfaces at the same height would flicker where they overlap.
MeshRef MakeGround() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0xDB9A5E)});
    mesh.Quad({-400, -0.03f, 500}, {60, -0.03f, 500}, {60, -0.03f, -200}, {-400, -0.03f, -200});
    mesh.SetPaint({Hex(0x64586A), 0.2f});
    mesh.Quad({-5.6f, 0, 500}, {20, 0, 500}, {20, 0, -200}, {-5.6f, 0, -200});
    return mesh.Build("ground");
}

Part MakeScenery() {
    Part scenery("Scenery");
    AddMesh(scenery, "Ground", MakeGround(), false);
    // The number in the name is how OnCreate finds each belt again and pairs it with its period.
    for (std::size_t i = 0; i < std::size(Belts); ++i)
        AddMesh(scenery, "Belt" + std::to_string(i), MakeBelt(Belts[i]), i == 1);
    Part& eye = scenery.Child("Eye");
    eye.pose.position = {5.4f, 0.95f, 3.9f};
    eye.pose.rotation = LookRotation(Vec3(0, 0.94f, 0.4f) - eye.pose.position, {0, 1, 0});
    eye.Add<Camera>([](Camera& camera) {
        camera.m_depth = 1000; // above that of the scene that is being loaded
        camera.m_fieldOfView = 36;
    });
    return scenery;
}

ParticleLook Dust() {
    ParticleLook look;
    look.start = Hex(0xF2C08A, 0.5f);
    look.end = Hex(0xF2C08A, 0);
    look.lifeLow = 0.5f, look.lifeHigh = 0.9f;
    look.speedLow = 0.6f, look.speedHigh = 1.8f;
    look.angle = 50;
    look.startSize = 0.25f, look.growth = 1.6f;
    // The bike does not really travel, so this pull toward -z is what makes the dust trail behind
    // it.
    look.pull = {0, 0.3f, -16};
    look.rate = 34;
    look.isInWorld = false;
    return look;
}

Part MakeMount(const std::string& superstar) {
    Part mount("Mount");
    AddBike(mount, GameManager::GetSignatureBike(superstar));
    AddRider(mount, superstar);
    AddGroundShade(mount, {0.5f, 1.3f});
    Part& dust = mount.Child("Dust");
    dust.pose.position = {0, 0.1f, -0.9f};
    dust.Add<Particles>([](Particles& particles) { particles.m_look = Dust(); });
    return mount;
}

// Chosen once in each run: the splash screen and all loading scenes show the same rider.
const std::string& ChooseSuperstar() {
    static const std::string chosen = [] {
        const auto& superstars = GameManager::charItemCodeToBikeTypeMapping;
        // Steps a random distance from the beginning and takes the key there. The number must stay
        // below the size, as the end has no entry to read.
        return std::next(superstars.begin(), Random::Range(0, static_cast<int>(superstars.size())))->first;
    }();
    return chosen;
}

} // namespace

void LoadingRide::OnCreate() {
    m_superstar = ChooseSuperstar();
    // Scenery, camera and mount are all made as children of this object, so they move away
    // together.
    GetObject().m_local.position = FarAway;

    // Independent of the rider, so the meshes are built once and shared by later rides; the mount
    // below is made anew for each.
    static const Template scenery = std::make_shared<const Part>(MakeScenery());
    Object& view = *GetWorld().Instantiate(scenery, &GetObject());
    for (std::size_t i = 0; i < std::size(Belts); ++i)
        m_belts.emplace_back(view.Find("Belt" + std::to_string(i)), Belts[i].period);

    m_mount = GetWorld().Instantiate(std::make_shared<const Part>(MakeMount(m_superstar)), &GetObject());
    m_rider = m_mount->Find("RiderModel");
    const VehicleVisualObjects parts = FindBikeParts(*m_mount->Find("BikeModel"));
    m_frontWheel = parts.m_frontWheel;
    m_rearWheel = parts.m_rearWheel;
}

void LoadingRide::OnEnable() { KeepMood(); }

void LoadingRide::OnDisable() {
    // Only if the evening is still in force: a light that another scene has set since then is the
    // newer one and stays.
    if (m_next && GetMood() == Evening) SetMood(*m_next);
}

void LoadingRide::OnFrame() {
    const double time = GetWorld().m_time, distance = Speed * time;
    const auto wave = [time](double pace, double start = 0) {
        return static_cast<float>(std::sin(time * pace + start));
    };
    // At a distance of 100 the belt with period 60 stands at -40; at 120 it is back at 0. The jump
    // does not show, because each copy lands where the one before it was. Taking the remainder in
    // double keeps it exact however long the ride lasts.
    for (const auto& [belt, period] : m_belts)
        belt->m_local.position.z = -static_cast<float>(std::fmod(distance, period));

    const PLAYER_BIKE_TYPE bike = GameManager::GetSignatureBike(m_superstar);
    const BikeShape& shape = ShapeOf(FindBikeLook(bike).kind);
    const auto roll = [distance](float radius) {
        // Distance divided by radius is the turn in radians, and 57.2958 makes degrees of it: one
        // metre on a radius of 0.5 gives about 114.6. The remainder of 360 keeps the number small
        // enough for a float.
        return AngleAxis(static_cast<float>(std::fmod(distance * 57.2958 / radius, 360)), {1, 0, 0});
    };
    m_frontWheel->m_local.rotation = roll(shape.front.radius);
    m_rearWheel->m_local.rotation = roll(shape.rear.radius);

    // Sways across the road, and now and then the front wheel comes up.
    const float sway = wave(1.1), wheelie = std::max(0.0f, wave(0.9, 4) - 0.55f) * 42;
    // The wave counts only above 0.55, so the lift is 0 for most of the time and at its crest
    // reaches 0.45 x 42 = 18.9 degrees.
    const Quat lift = AngleAxis(-wheelie, {1, 0, 0});
    const Vec3 place = {0.35f * wave(0.8), 0.012f * wave(23), 0};
    // Turning about the mount's origin would move the rear wheel. Adding the hub and taking off
    // the turned hub makes the bike rise about its rear axle; without lift the two cancel out.
    m_mount->m_local.position = place + shape.rear.Hub() - lift * shape.rear.Hub();
    m_mount->m_local.rotation = AngleAxis(3 * sway, {0, 1, 0}) * lift * AngleAxis(-4 * sway, {0, 0, 1});
    // The riding value swings between 0.2 and 0.5, and the lean uses the same sway as the bike, so
    // that body and bike move together.
    ApplyPose(*m_rider, m_superstar,
              RiderPoses::Leaning(RiderPoses::Riding(m_superstar, bike, 0.35f + 0.15f * wave(1.7)), 0.3f * sway));
}

// Repeated late in each frame, to replace a light that was set during it.
void LoadingRide::OnLateFrame() { KeepMood(); }

// The loading scene sets its own light, which is kept for later.
void LoadingRide::KeepMood() {
    // Without this return the evening itself would be stored in m_next, and the scene's own light
    // would be lost.
    if (GetMood() == Evening) return;
    m_next = GetMood();
    SetMood(Evening);
}
