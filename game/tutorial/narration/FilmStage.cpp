#include "FilmStage.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "game/content/MenuModel.h"
#include "game/looks/BikeLook.h"
#include "game/looks/HallLook.h"
#include "game/looks/MoodLook.h"
#include "game/looks/RiderLook.h"
#include "game/looks/TrackLook.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/GameManager.h"
#include "game/tracks/TrackLine.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;

REGISTER_COMPONENT(FilmStage)

namespace {

constexpr const char* Garage = "MainMenu";
constexpr float GarageDistance = 6.2f; // of the camera from the bike
constexpr const char* Cast[] = {"NALE_OSTRAVIN", "DAGO_KRELLIS", "TAMIRE", "QUORIN_V", "OTTO_VELMIRE", "KORINNA"};
constexpr float RowGap = 5.5f, Aside = 1.9f; // metres; the riders form pairs
constexpr float Gravity = 9.81f, UsualSpeed = 23;

// As fast as the camera, past a resting one, and at rest when it moves backwards.
float FindSpeed(const FilmShot& shot) {
    const float way = shot.m_to.at - shot.m_from.at;
    return way < 0 ? 0 : way > 0 ? way / shot.m_seconds : UsualSpeed;
}

std::string FindHero() {
    const CharacterManager& roster = CharacterManager::Instance();
    const auto star = roster.GetMySuperStar(GameManager::instance->currentSelectedCharId);
    return star ? star->m_characterShortName : "KORINNA";
}

} // namespace

FilmStage::FilmStage() = default;
FilmStage::~FilmStage() = default;

void FilmStage::Show(const FilmShot& shot) {
    GoTo(shot.m_scene);
    m_shot = shot;
    m_time = 0;
    if (m_shot.m_ridersAt && !m_pack) HirePack();
    if (m_pack) m_pack->SetActive(m_shot.m_ridersAt.has_value());
    OnFrame();
}

void FilmStage::GoTo(const std::string& place) {
    if (m_place == place) return;
    m_place = place;
    if (m_scene) GetWorld().Destroy(m_scene);
    Part scene("FilmPlace");
    m_line.reset();
    m_ramps.clear();
    if (place == Garage) {
        AddHall(scene);
        scene.Add<MoodSetter>([](MoodSetter& setter) { setter.m_mood = "hall"; });
        if (const Template hero = FindMenuModel(FindHero())) {
            Part& stand = scene.Child("Stand");
            stand.pose.position.y = HallStageHeight;
            stand.children.push_back(*hero);
        }
    } else {
        const TrackLayout layout = LoadTrackLayout(place);
        m_line = std::make_unique<TrackLine>(layout);
        m_ramps = layout.ramps;
        AddTrack(scene, layout, *m_line, layout.title);
    }
    scene.Child("Eye").Add<Camera>([](Camera& camera) { camera.m_fieldOfView = 44, camera.m_depth = 5; });
    m_scene = GetWorld().Instantiate(std::make_shared<const Part>(std::move(scene)));
    m_eye = m_scene->Find("Eye");
}

void FilmStage::HirePack() {
    Part pack("FilmPack");
    for (const char* superstar : Cast) {
        Part& mount = pack.Child(superstar);
        AddBike(mount, GameManager::GetSignatureBike(superstar));
        AddRider(mount, superstar);
        AddGroundShade(mount, {0.6f, 1.4f});
    }
    m_pack = GetWorld().Instantiate(std::make_shared<const Part>(std::move(pack)));
}

void FilmStage::OnDestroy() {
    if (m_scene) GetWorld().Destroy(m_scene);
    if (m_pack) GetWorld().Destroy(m_pack);
}

void FilmStage::OnFrame() {
    if (!m_eye || m_isPaused) return;
    m_time += GetWorld().m_frameSeconds;
    if (m_shot.m_ridersAt && m_line) MoveRiders();
    MoveCamera();
}

Vec3 FilmStage::Find(const FilmPlace& place) const {
    return m_line ? m_line->At(place.at, place.right) + Vec3(0, place.up, 0) : Vec3(place.right, place.up, place.at);
}

void FilmStage::MoveCamera() {
    const float part = Clamp01(m_time / m_shot.m_seconds);
    Vec3 eye = Lerp(Find(m_shot.m_from), Find(m_shot.m_to), part);
    if (!m_line) eye.z -= GarageDistance;
    m_eye->m_local = {eye, LookRotation(Find(m_shot.m_lookAt) - eye, {0, 1, 0})};
}

// The height on a ramp and of the jump behind it.
float FilmStage::FindLeap(float along, float speed) const {
    for (const TrackRampData& ramp : m_ramps) {
        const float past = along - ramp.at;
        if (past < 0 || ramp.length <= 0) continue;
        if (past <= ramp.length) return ramp.height * past / ramp.length;
        const float seconds = (past - ramp.length) / std::max(speed, 1.0f);
        const float height =
            ramp.height + ramp.height / ramp.length * speed * seconds - Gravity * seconds * seconds / 2;
        if (height > 0) return height;
    }
    return 0;
}

void FilmStage::MoveRiders() {
    const float speed = FindSpeed(m_shot);
    for (std::size_t i = 0; i < std::size(Cast); ++i) {
        const auto number = static_cast<float>(i);
        const float side = i % 2 ? 1.0f : -1.0f;
        const float along = *m_shot.m_ridersAt - RowGap * std::floor(number / 2) - side + speed * m_time,
                    right = side * Aside + 0.25f * std::sin(m_time * 1.7f + number);
        Object& rider = m_pack->GetChild(i);
        rider.m_local = {m_line->At(along, right) + Vec3(0, FindLeap(along, speed), 0),
                         LookRotation(m_line->Forward(along), m_line->Up(along))};
        RiderPose pose = RiderPoses::Riding(Cast[i], GameManager::GetSignatureBike(Cast[i]), speed > 0 ? 0.5f : 0.1f);
        // Some kick or punch their neighbour now and then.
        const float anger = speed > 0 ? std::max(0.0f, std::sin(m_time * 2.2f + number * 1.9f)) : 0;
        if (i % 3 == 0) pose = RiderPoses::Kick(pose, side < 0 ? 1 : 0, anger);
        if (i % 3 == 1) pose = RiderPoses::Punch(pose, side < 0 ? 1 : 0, anger);
        ApplyPose(*rider.Find("RiderModel"), Cast[i], pose);
    }
}
