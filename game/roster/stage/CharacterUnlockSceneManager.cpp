#include "CharacterUnlockSceneManager.h"

#include "CenterBikeHandler.h"
#include "engine/animation/MotionFile.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Lettering.h"
#include "engine/graphics/Renderers.h"
#include "engine/graphics/Stage.h"
#include "engine/storage/GameFile.h"
#include "engine/text/Text.h"
#include "game/content/icons/ClassColour.h"
#include "game/looks/GlowShapes.h"
#include "game/looks/HallLook.h"
#include "game/looks/MeshPart.h"
#include "game/looks/MoodLook.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/superstars/UiSuperstarUnLockScreen.h"
#include "game/shell/LocalizationUtility.h"

#include <cmath>

using namespace engine;

REGISTER_COMPONENT(CharacterUnlockSceneManager)

namespace {

constexpr float LampStrength = 1.8f, FlashStrength = 8;
constexpr Vec2 BoardSize{5.6f, 1.4f};

// The name on a sign with a rim of lamps.
PictureRef PaintName(const std::string& name) {
    constexpr int Width = 1024, Height = 256, Rim = 14, Bulb = 8, Step = 32;
    if (!Stage::Current()) return nullptr;
    const auto picture = MakeTarget(Width, Height);
    picture->pixels.assign(static_cast<std::size_t>(Width) * Height, 0xFF000000);
    PaintBox(*picture, 0, 0, Width, Height, Hex(0x2A1650));
    PaintBox(*picture, Rim * 2, Rim * 2, Width - 4 * Rim, Height - 4 * Rim, Hex(0x120A2C));
    for (int x = Rim - Bulb / 2; x < Width; x += Step)
        for (const int y : {Rim - Bulb / 2, Height - Rim - Bulb / 2})
            PaintBox(*picture, x, y, Bulb, Bulb, Hex(0xFFE2A8));
    Lettering(engine::Face::Heavy).Write(*picture, Upper(name), 60, 44, Width - 120, Height - 88, Hex(0xFFC629));
    return picture;
}

MeshRef MakeBoard() {
    MeshBuilder mesh;
    const Vec2 half = BoardSize / 2.0f;
    mesh.SetPaint({{1, 0, 0}}); // red makes the picture glow
    mesh.QuadUV({{-half.x, -half.y, 0}, {-half.x, half.y, 0}, {half.x, half.y, 0}, {half.x, -half.y, 0}}, {0, 0},
                {1, 1});
    return mesh.Build("sign");
}

Part MakeScene() {
    Part scene("CharacterUnlockScene");
    AddHall(scene);
    scene.Child("Superstar").pose.position = {0, HallStageHeight, 0};
    AddMesh(scene, "Name", MakeBoard(), false).pose.position = {0, 2.75f, 2.3f};
    AddMesh(scene, "Rays", MakeRays(Hex(0xFFB060), 11, 5.5f), false).pose.position = {0, 1.35f, 2.6f};
    Part& sparks = scene.Child("Sparks");
    sparks.pose.position = {0, 0.9f, 0.4f};
    sparks.Add<Particles>([](Particles& particles) { particles.m_playsOnEnable = false; });
    scene.Child("Lamp").Add<Light>([](Light& light) { light.m_range = 7; });
    scene.Child("Eye").Add<Camera>([](Camera& camera) {
        camera.m_fieldOfView = 30, camera.m_near = 0.2f;
        camera.m_depth = 1; // above the race's camera, which is still there after a race
    });
    scene.Add<Timeline>().Add<CharacterUnlockSceneManager>();
    return scene;
}

} // namespace

void DefineUnlockScene() { DefineTemplate("Scenes/CharacterUnlockScene", MakeScene); }

void CharacterUnlockSceneManager::OnCreate() {
    MenuBackground::OnCreate();
    Instance = this;
    Hide();
}

Object& CharacterUnlockSceneManager::Below(const char* path) const { return *GetObject().Find(path); }

void CharacterUnlockSceneManager::Show(eUiBgType) {
    GetObject().SetActive(true);
    m_isRevealed = false;
    m_flash = 0;
    SetMood(FindMood("unlockDark"));
    const auto star = CharacterManager::Instance().GetMySuperStar(UiSuperstarUnLockScreen::GetSuperstar());
    Object* model = star ? CenterBikeHandler::instance()->GetCharacter(star->m_characterId, true) : nullptr;
    if (!model) return;
    m_model = model->Get<MenuModel>();
    model->SetParent(&Below("Superstar"), false);
    model->m_local = {};
    m_model->SetState(CharacterUIStates::Idle);
    Below("Name").Get<MeshRenderer>()->m_material.picture =
        PaintName(LocalizationUtility::GetTermValue(star->m_displayName));
    for (const char* hidden : {"Name", "Rays"}) Below(hidden).SetActive(false);
    Below("Sparks").Get<Particles>()->m_look = MakeSparks(GetClassColour(star->m_characterClass), 110, 6);

    static const Motion motion = ReadGameFile<Motion>("assets/shows/unlock.json");
    Timeline& timeline = *GetObject().Get<Timeline>();
    SetMotion(timeline, motion);
    timeline.Play();
}

void CharacterUnlockSceneManager::Hide() {
    GetObject().SetActive(false);
    if (!m_model) return;
    CenterBikeHandler::instance()->ReturnCharacter(true);
    m_model = nullptr;
}

void CharacterUnlockSceneManager::Skip() {
    Timeline& timeline = *GetObject().Get<Timeline>();
    timeline.SetTime(timeline.m_duration);
    timeline.Evaluate();
    Reveal();
}

void CharacterUnlockSceneManager::Reveal() {
    if (std::exchange(m_isRevealed, true) || !m_model) return;
    m_flash = 1;
    SetMood(FindMood("caseStar"));
    for (const char* shown : {"Name", "Rays"}) Below(shown).SetActive(true);
    Below("Sparks").Get<Particles>()->Play();
    m_model->SetState(CharacterUIStates::Unlock); // the show ends with this animation
}

void CharacterUnlockSceneManager::OnFrame() {
    m_flash *= std::exp(-5 * GetWorld().m_frameSeconds);
    Below("Lamp").Get<Light>()->m_colour = Hex(0xFFE0B0).WithAlpha(LampStrength + FlashStrength * m_flash);
    Below("Rays").m_local.rotation = AngleAxis(static_cast<float>(std::fmod(GetWorld().m_time * 14, 360)), {0, 0, 1});
}
