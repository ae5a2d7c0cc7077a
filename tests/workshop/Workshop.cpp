// The scene "Workshop": a small place that uses every service of the engine once. Its test steps it, its
// picture shows them working together, and `./play --scene Workshop` is the quickest way to try a change.
#include "Mascot.h"
#include "TestBike.h"
#include "WorkshopPanel.h"
#include "engine/animation/Posing.h"
#include "engine/animation/Timeline.h"
#include "engine/core/DateTime.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/network/Http.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Layers.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/text/Localisation.h"

#include <cmath>

using namespace engine;

namespace {

// Sets up what the parts need and then connects them. OnCreate defines the layers, sounds and
// texts and creates the panel, because OnStart and the bike's own OnStart already use them. After
// that the events carry the control: the panel's buttons act on the bike, the mascot and the
// camera, and a landing of the bike goes to the panel and the mascot.
class Workshop : public Component {
public:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Routine WatchTheClock();
    void Landed(float metres);
    void Chase(bool isOn);

    Ref<TestBike> m_bike;
    Ref<Mascot> m_mascot;
    // The translated text about the server, not its address. WatchTheClock shows it.
    std::string m_server;
};

// The mesh is built once, here, and the returned function keeps it until the component is set up.
template <class T>
std::function<void(T&)> Shows(const MeshBuilder& mesh, const std::string& surface = "lit") {
    return [made = mesh.Build(surface)](T& renderer) { renderer.SetMesh(made); };
}

// A visible block with a collider.
void AddBlock(Part& scene, const std::string& name, const std::string& layer, const Pose& pose, Vec3 size,
              const Paint& paint) {
    Part& block = scene.Child(name);
    block.pose = pose;
    MeshBuilder mesh;
    mesh.SetPaint(paint);
    // Box takes half the size, while the collider below takes the whole of it.
    mesh.Box({0, 0, 0}, size * 0.5f, 0.05f);
    block.Add<MeshRenderer>(Shows<MeshRenderer>(mesh));
    // Captures by value, as the function outlives the arguments of this call.
    block.Add<BoxCollider>([=](BoxCollider& box) { box.m_layer = layer, box.m_size = size; });
}

void AddSky(Part& scene) {
    MeshBuilder mesh;
    mesh.Ball({0, 0, 0}, Vec3(900), 24);
    // The ball surrounds the whole scene, so with a shadow it would shut out the sun.
    scene.Child("Sky").Add<MeshRenderer>(
        [made = mesh.Build("sky")](MeshRenderer& sky) { sky.SetMesh(made), sky.m_hasShadow = false; });
}

void AddGround(Part& scene) {
    // The 25 rows and columns are centred on 12, which gives x from -60 to 60 and z from -84 to
    // 84. The ground is flat up to 8 from the middle and then rises: at x = 10 the height is 2 *
    // 0.12 * (0.2 to 2.2), about 0.05 to 0.53. As 1.2 is more than the sine can take away, it
    // never dips below the road.
    const auto point = [](int row, int column) {
        const float x = static_cast<float>(column - 12) * 5, z = static_cast<float>(row - 12) * 7;
        const float away = std::max(0.0f, std::abs(x) - 8);
        return Vec3(x, away * 0.12f * (1.2f + std::sin(z * 0.21f + x)), z);
    };
    const auto colour = [&](int row, int column) {
        // The columns lie 5 apart, so the extra 0.1 takes in those at exactly -5 and 5.
        if (std::abs(point(row, column).x) < 5.1f) return Paint{Hex((row + column) % 2 ? 0x574F6E : 0x5C5474), 0.2f};
        return Paint{Hex((row * 7 + column * 3) % 4 < 2 ? 0xD98E5F : 0xE19A68), 0.05f};
    };
    MeshBuilder mesh;
    mesh.AddNet(25, 25, point, colour, true);
    Part& ground = scene.Child("Ground");
    ground.Add<MeshRenderer>(Shows<MeshRenderer>(mesh, "ground"));
    ground.Add<MeshCollider>(
        [made = mesh.Build()](MeshCollider& collider) { collider.m_layer = "Road", collider.m_mesh = made; });
    // The tilt lifts the far end. Its top is about 1.56 high, while the near end's top lies about
    // 0.38 below the ground, so the wheels meet a slope and not a step.
    AddBlock(scene, "Ramp", "Road", {{0, 0.35f, 4}, FromEuler({-14, 0, 0})}, {5, 0.5f, 8}, {Hex(0xFFC629), 0.4f});
    for (const float side : {-3.6f, 3.6f})
        AddBlock(scene, "Post", "Wall", {{side, 1.6f, 26}}, {0.4f, 3.2f, 0.4f}, {Hex(0x8A55F0), 0.4f});
}

// A sign that swings on its beam.
void AddSign(Part& scene) {
    AddBlock(scene, "Beam", "Wall", {{0, 3.4f, 26}}, {7.6f, 0.3f, 0.3f}, {Hex(0x8A55F0), 0.4f});
    // Takes the block that was added last, so it must directly follow its AddBlock. The beam gets
    // a body for the joint to hold on to, and being kinematic it does not fall.
    scene.children.back().Add<Body>([](Body& body) { body.m_isKinematic = true; });
    // Starts out tilted by 35 degrees, so the sign swings from the beginning.
    AddBlock(scene, "Sign", "Sign", {{0, 2.6f, 26}, FromEuler({35, 0, 0})}, {3.4f, 0.9f, 0.1f}, {Hex(0x2A2150), 0.4f});
    Part& sign = scene.children.back();
    sign.Add<Body>([](Body& body) { body.m_mass = 20; });
    sign.Add<Joint>([](Joint& joint) {
        joint.m_other = &FindNamed<Body>(joint.GetObject(), "Beam");
        // Hanging straight, the sign has its anchor at 2.6 + 0.75 = 3.35, inside the beam, which
        // reaches from 3.25 to 3.55.
        joint.m_anchor = {0, 0.75f, 0};
    });
    // The sign is 0.05 thick on either side of its middle, so -0.12 puts the text just in front of
    // it, facing the side the bike comes from.
    sign.Child("Text").pose = {{0, 0, -0.12f}};
    sign.children.back().Add<WorldText>([](WorldText& text) {
        text.m_text = "FINISH";
        text.m_size = 0.7f;
        text.m_facesCamera = false;
    });
}

// A balloon that circles above the road, with a blinking lamp.
void AddBalloon(Part& scene) {
    Part& show = scene.Child("Show");
    show.Add<Timeline>([](Timeline& timeline) {
        timeline.m_duration = 6;
        timeline.m_wrap = Timeline::Wrap::Loop;
        timeline.m_playsOnEnable = true;
        // The flight ends at 6 s in the pose it began with, so the loop closes without a jump. The
        // lamp is lit for the first three seconds, and the ping sounds as it goes out. The stream
        // names are paths below Show.
        timeline.m_tracks = {
            {.stream = "Balloon",
             .times = {0, 2, 4, 6},
             .poses = {{{-5, 4, 8}}, {{-2, 5.5f, 14}}, {{-7, 4.6f, 18}}, {{-5, 4, 8}}}},
            {.stream = "Balloon/Lamp", .switches = {{0, true}, {3, false}}, .sounds = {{3, "event:/Workshop/Ping"}}}};
    });
    Part& balloon = show.Child("Balloon");
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0xFF62A8), 0.6f});
    mesh.Ball({0, 0, 0}, {0.9f, 1.1f, 0.9f}, 18);
    mesh.SetPaint({Hex(0x5B4636), 0.1f});
    mesh.Box({0, -1.9f, 0}, {0.3f, 0.2f, 0.3f}, 0.04f);
    balloon.Add<MeshRenderer>(Shows<MeshRenderer>(mesh));
    Part& lamp = balloon.Child("Lamp");
    lamp.pose.position.y = -1.4f;
    lamp.Add<Light>([](Light& light) { light.m_colour = Hex(0xFFD58A, 2), light.m_range = 12; });
    lamp.Add<Particles>([](Particles& fire) {
        fire.m_look = {
            .surface = "glow", .start = Hex(0xFFC629), .end = Hex(0xFF4A2A, 0), .startSize = 0.5f, .growth = -0.5f};
    });
}

void AddCameras(Part& scene) {
    scene.Child("Eye").Add<Camera>().Add<CameraBrain>();
    // Chase switches this camera on and off. With it off, the view is left to the wide one.
    scene.Child("ChaseCamera").Add<VirtualCamera>([](VirtualCamera& camera) {
        camera.m_priority = 20;
        camera.m_follow = camera.m_lookAt = &FindNamed(camera.GetObject(), "Bike");
        camera.m_offset = {2.6f, 2, -5.6f};
    });
    scene.Child("WideCamera").Add<VirtualCamera>([](VirtualCamera& camera) {
        camera.m_lookAt = &FindNamed(camera.GetObject(), "Ramp");
    });
    scene.children.back().pose.position = {-13, 6, -10};
    Part& map = scene.Child("MapCamera");
    map.pose = {{0, 60, 4}, FromEuler({90, 90, 0})};
    map.Add<Camera>([](Camera& camera) {
        // This camera looks straight down and draws into a target of its own, which OnStart hands
        // to the panel as the map.
        camera.m_isMain = false;
        camera.m_isOrthographic = true;
        camera.m_orthographicSize = 18;
        camera.m_target = MakeTarget(332, 190);
    });
}

Part MakeScene() {
    Part scene("Workshop");
    scene.Add<Workshop>();
    AddSky(scene);
    AddGround(scene);
    AddSign(scene);
    AddBalloon(scene);
    scene.children.push_back(TestBike::MakePart());
    scene.children.push_back(Mascot::MakePart());
    AddCameras(scene);
    return scene;
}

// The constant exists to run the lambda while the program loads, so the scene is known by name
// before anything asks for it.
const bool s_isDefined = [] {
    DefineTemplate("Scenes/Workshop", MakeScene);
    return true;
}();

SoundSamples MakeTone(double seconds, const std::function<double(double)>& wave) {
    SoundSamples tone;
    tone.samples.resize(static_cast<std::size_t>(seconds * tone.rate));
    // The wave is expected to stay around -1 to 1. Scaled by 9000, it keeps well within 16 bits.
    for (std::size_t i = 0; i < tone.samples.size(); ++i)
        tone.samples[i] = static_cast<std::int16_t>(9000 * wave(static_cast<double>(i) / tone.rate));
    return tone;
}

void DefineSounds() {
    Audio& audio = Audio::Get();
    const auto saw = [](double time) { return 2 * (time - std::floor(time)) - 1; };
    // Half a second holds 60 * 0.5 = 30 and 90 * 0.5 = 45 whole waves, so the loop has no click at
    // its seam. Other lengths or pitches must keep both numbers whole.
    audio.AddSamples("Workshop/Engine",
                     MakeTone(0.5, [&](double time) { return 0.5 * saw(time * 60) + 0.3 * saw(time * 90); }));
    // 5530 radians a second are about 880 Hz. By the end of the 0.6 s the tone has faded to under
    // 1 %, so it does not break off audibly.
    audio.AddSamples("Workshop/Ping",
                     MakeTone(0.6, [](double time) { return std::sin(time * 5530) * std::exp(-8 * time); }));
    SoundEvent engine{.samples = {"Workshop/Engine"}, .isLooping = true, .volume = 0.35f, .is3D = true};
    engine.parameters["speed"] = {};
    // The bike sends its speed each frame. The pitch goes from 0.6 at rest to 1.9 at 20 m/s.
    engine.pitchBy["speed"] = {{{0, 0.6f}, {20, 1.9f}}};
    audio.AddEvent("event:/Workshop/Engine", engine);
    audio.AddEvent("event:/Workshop/Ping", {.samples = {"Workshop/Ping"}, .is3D = true});
}

} // namespace

void Workshop::OnCreate() {
    DefineLayer("Road");
    DefineGround("Road");
    DefineLayer("Wall");
    DefineLayer("Sign");
    DefineLayer("Vehicle", {"Wall", "Vehicle"});
    DefineSounds();
    SetMood({.toSun = {-0.45f, 0.4f, -0.8f},
             .sun = Hex(0xFFD9A0),
             .skyTop = Hex(0x3560B0),
             .skyHorizon = Hex(0xF8A878),
             .skyGlow = Hex(0xFFD58A),
             .fromSky = Hex(0xD2BEE6, 1.05f),
             .fromGround = Hex(0xE89C70, 0.85f),
             .rim = Hex(0xFFC27A, 0.45f),
             .sunStrength = 1.9f,
             .fogDensity = 0.004f,
             .grain = 0.28f});
    const std::string folder = GameFolder() + "tests/workshop/";
    // The texts are merged before the panel is created and before OnStart translates any.
    Localisation::Get().Merge(ReadFile(folder + "workshop.csv"));
    GetWorld().Instantiate(FindTemplate(folder + "Panel"), &GetObject());
}

void Workshop::OnStart() {
    m_bike = GetObject().Find("Bike")->Get<TestBike>();
    m_mascot = GetObject().Find("Mascot")->Get<Mascot>();
    Posing::Goal& hand = m_mascot->GetObject().Get<Posing>()->GetGoal(Effector::RightHand);
    // This is the aim the mascot's arm follows. Full weight makes it point at the bike and not at
    // its resting place.
    hand.target = &m_bike->GetObject();
    hand.positionWeight = 1;
    m_bike->m_onLanded.Add(this, &Workshop::Landed);

    WorkshopPanel& panel = *WorkshopPanel::Instance;
    panel.m_onBoost.Add(m_bike.Get(), &TestBike::Boost);
    panel.m_onWave.Add(m_mascot.Get(), &Mascot::Cheer);
    panel.m_onChase.Add(this, &Workshop::Chase);
    // The map shares the camera's target, so it shows what that camera draws, while the portrait
    // below is rendered by this one call.
    panel.m_map->m_picture = GetObject().Find("MapCamera")->Get<Camera>()->m_target;
    panel.m_portrait->m_picture =
        RenderPicture(m_mascot->GetObject(), {.distance = 5, .aimHeight = 1.5f, .pixelsWide = 248, .pixelsHigh = 328});
    Input::Get().BindKey("Space", "Boost");

    // Offline holds until a reply proves otherwise, so a request that fails or is never answered
    // needs no handling.
    m_server = Localisation::Get().Translate("workshop.offline");
    // The reply can come after the scene has gone, and IfAlive then keeps the function from
    // touching it. Any status other than 0 counts as online, even an error page, since something
    // answered.
    Http::Get().Send({.address = "http://127.0.0.1:8080/"}, IfAlive(this, [this](const HttpReply& reply) {
                         if (reply.status) m_server = Localisation::Get().Translate("workshop.online");
                     }));
    StartRoutine(WatchTheClock());
}

// Copied each frame, so the panel's value replaces the bike's own default.
void Workshop::OnFrame() { m_bike->m_speed = WorkshopPanel::Instance->m_speed; }

void Workshop::Landed(float metres) {
    WorkshopPanel::Instance->CountJump(metres);
    m_mascot->Cheer();
}

void Workshop::Chase(bool isOn) { GetObject().Find("ChaseCamera")->SetActive(isOn); }

// The wait hands control back between rounds, and without it the loop would never let a frame
// finish. m_server is read anew each time, so a late reply shows up within about a second.
Routine Workshop::WatchTheClock() {
    for (;;) {
        WorkshopPanel::Instance->ShowStatus(DateTime::LocalNow().ToText("HH:mm:ss") + " - " + m_server + "\n" +
                                            GetDevice().system);
        co_await Seconds(1);
    }
}
