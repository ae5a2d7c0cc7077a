/*
 * Builds a figure from simple limbs and moves it in two ways. An animation controller bobs the
 * hips and, while cheering, swings the left arm through clips. The right arm is in no clip: two
 * loose pieces are placed by the function that OnStart hands to Posing, which asks for the hand's
 * aim and solves the elbow. Part names link the pieces, so a name changed in MakePart must also
 * change in the clips and lookups.
 */
#include "Mascot.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Posing.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

using namespace engine;

REGISTER_COMPONENT(Mascot)

namespace {

// The meshes and the arm solver share these lengths, so the pieces meet at the elbow. Together
// they span 1.05.
constexpr float UpperArm = 0.5f, LowerArm = 0.55f;

// The limb runs from its origin along +z, which lets Point place it at a joint and turn it with
// LookRotation.
std::function<void(MeshRenderer&)> Limb(float length, float from, float to, std::uint32_t colour) {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(colour), 0.3f});
    mesh.Limb({0, 0, 0}, {0, 0, length}, from, to);
    return [made = mesh.Build()](MeshRenderer& renderer) { renderer.SetMesh(made); };
}

Pose Turned(Vec3 position, Vec3 angles) { return {position, FromEuler(angles)}; }

ControllerRef MakeController() {
    using Is = Controller::Condition::Is;
    // These repeat the resting places of Hips and WavingArm in MakePart, so that the clips turn
    // the parts about the same points.
    const Vec3 hips{0, 1, 0}, shoulder{-0.38f, 0.55f, 0};
    const auto idle = std::make_shared<Clip>(
        Clip{"Idle",
             1.6f,
             true,
             {{"Hips",
               {0, 0.8f, 1.6f},
               {Turned(hips, {0, 0, -2}), Turned(hips + Vec3(0, 0.05f, 0), {0, 0, 2}), Turned(hips, {0, 0, -2})}}}});
    // The first and last keys are equal, so the loop has no jump. Clap is called at 0.3 s, the top
    // of the hop, when the hips are 0.5 higher.
    const auto cheer = std::make_shared<Clip>(
        Clip{"Cheer",
             0.6f,
             true,
             {{"Hips", {0, 0.3f, 0.6f}, {{hips}, {hips + Vec3(0, 0.5f, 0)}, {hips}}},
              {"Hips/WavingArm",
               {0, 0.3f, 0.6f},
               {Turned(shoulder, {-80, -60, 0}), Turned(shoulder, {-80, 60, 0}), Turned(shoulder, {-80, -60, 0})}}},
             {{0.3f, "Clap"}}});
    // Cheering needs the trigger, but the way back has no condition, so nobody has to end it.
    return std::make_shared<Controller>(Controller{
        .first = "Idle",
        .states = {{.name = "Idle", .slot = "Idle", .transitions = {{"Cheer", {{"Cheer", Is::Triggered}}}}},
                   {.name = "Cheer", .tag = "Busy", .slot = "Cheer", .transitions = {{"Idle", {}, 4, 0.3f}}}},
        .clips = {{"Idle", idle}, {"Cheer", cheer}}});
}

} // namespace

Part Mascot::MakePart() {
    Part mascot("Mascot");
    mascot.pose = Turned({4.6f, 0, 9}, {0, 250, 0});
    mascot.Add<Mascot>()
        .Add<Animator>([](Animator& animator) { animator.SetController(MakeController()); })
        .Add<Posing>();
    Part& hips = mascot.Child("Hips");
    hips.pose.position.y = 1;
    MeshBuilder body;
    body.SetPaint({Hex(0x2BE0D0), 0.3f});
    body.Limb({0, 0, 0}, {0, 0.5f, 0}, 0.26f, 0.34f);
    body.SetPaint({Hex(0xFFC629), 0.3f});
    body.Ball({0, 1.1f, 0}, Vec3(0.3f));
    body.SetPaint({Hex(0x151030), 0.9f});
    for (const float side : {-0.11f, 0.11f}) body.Ball({side, 1.15f, 0.27f}, Vec3(0.05f));
    body.SetPaint({Hex(0x8A55F0), 0.3f});
    for (const float side : {-0.16f, 0.16f}) body.Limb({side, -0.1f, 0}, {side, -0.85f, 0.04f}, 0.13f, 0.15f);
    hips.Add<MeshRenderer>([mesh = body.Build()](MeshRenderer& renderer) { renderer.SetMesh(mesh); });
    Part& waving = hips.Child("WavingArm");
    waving.pose = Turned({-0.38f, 0.55f, 0}, {70, -30, 0});
    waving.Add<MeshRenderer>(Limb(UpperArm + LowerArm, 0.11f, 0.14f, 0x2BE0D0));
    // Both pieces hang on the mascot itself and have no pose here, because Point sets them in
    // world space.
    mascot.Child("UpperArm").Add<MeshRenderer>(Limb(UpperArm, 0.11f, 0.1f, 0x2BE0D0));
    mascot.Child("LowerArm").Add<MeshRenderer>(Limb(LowerArm, 0.1f, 0.14f, 0xFFC629));
    return mascot;
}

void Mascot::Cheer() { GetObject().Get<Animator>()->SetTrigger("Cheer"); }

void Mascot::OnStart() {
    GetObject().Get<Posing>()->m_apply = [this](Posing& posing) {
        // The resting aim is worked out on each call from the mascot's present pose, so it moves
        // along with the figure.
        const Pose rest{GetObject().GetWorldPose().ToWorld({0.7f, 1.1f, 0.4f})};
        Point(posing.GetAim(Effector::RightHand, rest).position);
    };
}

void Mascot::Point(const Vec3& aim) {
    // Reading the hips here keeps the shoulder on the body while a clip bobs it.
    const Pose hips = GetObject().Find("Hips")->GetWorldPose();
    const Vec3 shoulder = hips.ToWorld({0.38f, 0.55f, 0});
    const Reach reach = SolveTwoBones(shoulder, aim, {0, -1, 0}, UpperArm, LowerArm);
    GetObject().Find("UpperArm")->SetWorldPose({shoulder, LookRotation(reach.middle - shoulder)});
    // The lower arm turns to reach.end rather than to the aim: the bike rides at x = 0 and the
    // mascot stands at x = 4.6, farther than the arm can span.
    GetObject().Find("LowerArm")->SetWorldPose({reach.middle, LookRotation(reach.end - reach.middle)});
}
