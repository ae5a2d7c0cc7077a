#include "QuickRace.h"

#include "AllVehicleManager.h"
#include "RaceReport.h"
#include "CheckPoint.h"
#include "GamePlayRaceModeManager.h"
#include "RaceMode.h"
#include "TrackData.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/platform/Application.h"
#include "engine/storage/Files.h"
#include "engine/text/Text.h"
#include "game/presentation/EnvironmentManager.h"
#include "game/presentation/audio/PlayerFeedbackSFX.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"
#include "game/vehicles/AI.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleData.h"
#include "game/vehicles/VehicleInputManager.h"

#include <algorithm>
#include <cctype>

using namespace engine;

namespace {

constexpr float SecondsOnGrid = 1;
constexpr int MostRacers = 8;

class QuickRace : public Component {
public:
    void OnStart() override { StartRoutine(Run()); }

private:
    Routine Run();
    void PrepareRace();
    std::vector<std::shared_ptr<const AI>> MakeRacers(int count) const;
    void FollowPlayer();
    void BindControls();

    AllVehicleManager* m_race = nullptr; // on the same object
};

Routine QuickRace::Run() {
    std::string track = Application::Current() ? Application::Current()->GetOptions().Find("race", "arena") : "arena";
    std::ranges::transform(track, track.begin(), [](unsigned char letter) { return static_cast<char>(std::toupper(letter)); });
    GetWorld().LoadScene(ToName(Utilities::GetSceneForTrackNames(track)), true);
    co_await Until([] { return EnvironmentManager::SharedInstance() != nullptr; });
    PrepareRace();
    const RoutineRef setUp = m_race->StartRoutine(m_race->InitialiseVehiclesValues(EnvironmentManager::SharedInstance()));
    co_await setUp;
    if (Application::Current() && Application::Current()->GetOptions().isHeadless) {
        GetObject().Add<RaceReport>();
    } else {
        FollowPlayer();
        BindControls();
    }
    m_race->PlayBackgroundMusics();
    co_await Seconds(SecondsOnGrid);
    m_race->OnCountDownExit();
}

// One of each kind of superstar, in turn.
std::vector<std::shared_ptr<const AI>> QuickRace::MakeRacers(int count) const {
    const auto bikes = FromJson<VehicleClassConfigureData>(ReadFile(GameFolder() + "content/vehicle_class_data.json"));
    std::vector<std::shared_ptr<const AI>> racers;
    for (const char* name : {"MORTVALE", "TAMIRE", "QUORIN_V", "DAGO_KRELLIS", "KORINNA", "SELVA_ORTHENE", "OTTO_VELMIRE", "NALE_OSTRAVIN"}) {
        if (static_cast<int>(racers.size()) == count) break;
        const auto bike = GameManager::charItemCodeToBikeTypeMapping.find(name);
        if (bike == GameManager::charItemCodeToBikeTypeMapping.end()) throw std::runtime_error(std::string("no bike belongs to ") + name);
        auto racer = std::make_shared<AI>();
        racer->m_playerName = name;
        racer->m_playerBikeType = bike->second.m_playerBikeType;
        racer->m_vehicleClassType = bike->second.m_playerBikeClass;
        if (bikes) racer->m_vehicleDataParamerts = bikes->data.GetParameters(racer->m_vehicleClassType);
        racers.push_back(racer);
    }
    return racers;
}

void QuickRace::PrepareRace() {
    const Options options = Application::Current() ? Application::Current()->GetOptions() : Options{};
    const int racers = std::clamp(ParseInt(options.Find("racers"), 6), 1, MostRacers);
    const RACE_MODE mode = Utilities::GetRaceMode(options.Find("mode", "racing_brawl"));
    if (const auto rules = FromJson<RaceModeCoreRuleData>(ReadFile(GameFolder() + "content/race_mode_core_rules.json")))
        GamePlayRaceModeManager::Instance().m_raceModeCoreRuleData = rules->data;

    m_race = GetObject().Get<AllVehicleManager>();
    m_race->m_playerInputManager = GetObject().Get<VehicleInputManager>();
    m_race->m_sceneData = std::make_shared<SceneData>();
    RaceModeConfigureData config;
    config.number_of_laps = std::max(ParseInt(options.Find("laps"), 3), 1);
    config.player_start_pos = racers;
    m_race->m_sceneData->SetRaceMode(mode, config);
    m_race->m_sceneData->m_vehicleDataScriptableObject->m_vehicleDataParameters = MakeRacers(racers);
    m_race->AwakeInitialize();
}

void QuickRace::FollowPlayer() {
    Object& target = GetWorld().NewObject("Aim", &m_race->m_playerVehicle->GetObject());
    target.m_local.position = {0, 0, 9};
    auto& camera = FindNamed<VirtualCamera>(GetObject(), "Chase");
    camera.m_follow = &m_race->m_playerVehicle->GetObject();
    camera.m_lookAt = &target;
}

void QuickRace::BindControls() {
    Object& controls = *GetWorld().Instantiate(FindTemplate("Race/QuickControls"), &GetObject());
    VehicleInputManager* input = m_race->m_playerInputManager;
    const auto bind = [&](const char* name, std::initializer_list<const char*> keys, void (VehicleInputManager::*down)(), void (VehicleInputManager::*up)()) {
        Button& button = FindNamed<Button>(controls, name);
        button.m_onDown.Add(input, down);
        if (up) button.m_onUp.Add(input, up);
        for (const char* key : keys) Input::Get().BindKey(key, name);
    };
    bind("TurnLeft", {"Left", "A"}, &VehicleInputManager::LeftPressed, &VehicleInputManager::LeftReleased);
    bind("TurnRight", {"Right", "D"}, &VehicleInputManager::RightPressed, &VehicleInputManager::RightReleased);
    bind("Brake", {"Down", "S"}, &VehicleInputManager::BreakButtonPressed, &VehicleInputManager::BreakButtonReleased);
    bind("Reset", {"R"}, &VehicleInputManager::ResetPressed, nullptr);
}

} // namespace

void DefineQuickRace() {
    Part scene("QuickRace");
    scene.Add<AllVehicleManager>().Add<VehicleInputManager>().Add<QuickRace>().Add<PlayerFeedbackSFX>();
    scene.Child("Camera").Add<Camera>().Add<CameraBrain>();
    scene.Child("Chase").Add<VirtualCamera>([](VirtualCamera& camera) {
        camera.m_aimOffset = {0, 1.05f, 0};
        camera.m_followDamping = 0.06f;
        camera.m_aimDamping = 0.05f;
    });
    DefineTemplate("Scenes/QuickRace", scene);
}
