#include "SceneData.h"

#include "GamePlayRaceModeManager.h"
#include "engine/core/Log.h"
#include "engine/storage/GameFile.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/race/items/DynamicVehicleDataScriptableObject.h"
#include "game/race/items/SO_ObstaclesInfoID.h"
#include "game/race/items/SO_PickUpInfoID.h"
#include "game/shell/Utilities.h"
#include "game/tracks/TrackLayout.h"
#include "game/vehicles/VehicleData.h"
#include "game/vehicles/ai/AIlGroupData.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/SkillLevelScriptableObject.h"

#include <algorithm>
#include <array>
#include <cctype>

using namespace engine;

namespace {

const std::string Folder = "VehicleScriptableDataDifficulty";

// The file of the race's own folder, else that of its mode, else the one that all races of this kind and difficulty
// share, else that of the difficulty, else that of all races, else the record's own values.
template <class T>
std::shared_ptr<const T> Load(const std::string& folder, const std::string& ofMode, const std::string& difficulty,
                              const std::string& name) {
    const std::string kind = folder.substr(0, folder.find('/', Folder.size() + 1)); // ".../Campaign"
    for (const std::string& place : {folder, ofMode, kind + "/" + difficulty, Folder + "/" + difficulty, Folder}) {
        const std::string file = "assets/" + place + "/" + name + ".json";
        if (!FileExists(GameFolder() + file)) continue;
        std::string fault;
        if (auto data = TryGameFile<T>(file, fault)) return std::make_shared<const T>(std::move(*data));
        LogError(fault);
    }
    return std::make_shared<const T>();
}

// The id comes from the server: one that isn't a plain name could lead out of the folder.
template <class T>
std::shared_ptr<const T> LoadSet(const char* folder, const std::string& id) {
    const auto isPlain = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; };
    if (id.empty()) return nullptr;
    std::string fault = "\"" + id + "\" in " + folder + " is no name";
    if (std::ranges::all_of(id, isPlain))
        if (auto set = TryGameFile<T>("assets/" + Folder + "/" + folder + "/" + id + ".json", fault))
            return std::make_shared<const T>(std::move(*set));
    LogWarning(fault);
    return nullptr;
}

// A denser set names the lighter set that it adds to.
std::shared_ptr<const SO_ObstaclesInfoID> LoadObstacles(const std::string& id) {
    const auto set = LoadSet<SO_ObstaclesInfoID>("Z_Static_Obs_IDs", id);
    if (!set || set->more.empty()) return set;
    auto whole = std::make_shared<SO_ObstaclesInfoID>(*set);
    constexpr int MostParts = 5; // or two that name each other would never end
    auto part = set;
    for (int i = 1; i < MostParts && part && !part->more.empty(); ++i) {
        part = LoadSet<SO_ObstaclesInfoID>("Z_Static_Obs_IDs", part->more);
        if (part) whole->obstacles.insert(whole->obstacles.end(), part->obstacles.begin(), part->obstacles.end());
    }
    return whole;
}

std::shared_ptr<const SkillLevelScriptableObject> AtPaceOf(const std::string& track,
                                                           SkillLevelScriptableObject levels) {
    const TrackLayout layout = HasTrackLayout(track) ? LoadTrackLayout(track) : TrackLayout();
    for (float* percent : {&levels.m_rubbertbandPercentageGroupOne, &levels.m_rubbertbandPercentageGroupTwo,
                           &levels.m_rubbertbandPercentageGroupThree, &levels.m_rubbertbandPercentageForcedWorst,
                           &levels.m_rubbertbandPercentageWorst, &levels.m_rubbertbandPercentageMedium,
                           &levels.m_rubbertbandPercentageBest, &levels.m_rubbertbandPercentageForcedBest})
        *percent += layout.rivalPace;
    levels.m_rubbertbandPercentageForcedBest += layout.rivalChase;
    return std::make_shared<const SkillLevelScriptableObject>(levels);
}

} // namespace

SceneData::SceneData() : m_vehicleDataScriptableObject(std::make_shared<VehicleData>()) {
    FTUE_SceneDataParameter.raceModeType = RACE_MODE_TYPES::eFTUE_BASED;
    FTUE_SceneDataParameter.trackType = TRACK_TYPE::eCIRCUIT;
    FTUE_SceneDataParameter.numberOfLaps = 1;
    FTUE_SceneDataParameter.playerStartPositionNumber = 1;
}

bool SceneData::IsTutorial() const { return raceMode == RACE_MODE::eFTUE || raceMode == RACE_MODE::eFTUE_2; }

void SceneData::SetRaceMode(RACE_MODE mode, const RaceModeConfigureData& config) {
    raceMode = mode;
    if (IsTutorial()) {
        sceneDataParameter = FTUE_SceneDataParameter;
        return;
    }
    sceneDataParameter = GamePlayRaceModeManager::Instance().GetSceneDataParameters(mode, config);
    AssignTrackConfigParam(config);
}

void SceneData::AssignTrackConfigParam(const RaceModeConfigureData& config) {
    const bool isBare = Utilities::m_loadLowEndScene || Utilities::m_disableObsPickups;
    const auto choose = [isBare](const std::string& id) { return isBare ? std::string() : id; };
    m_dynamicVehicleObstacleData =
        LoadSet<DynamicVehicleDataScriptableObject>("Z_Dynamic_Obs_IDs", choose(config.dynamic_obj_id));
    m_obstacleData = LoadObstacles(choose(config.static_obj_id));
    m_pickupData = LoadSet<SO_PickUpInfoID>("Z_PickUp_Obs_IDs", choose(config.pickup_obj_id));
}

void SceneData::AssignAIDifficultyParam(int difficulty) {
    const GamePlayDataManager& next = GamePlayDataManager::Instance();
    if (IsTutorial()) difficulty = 0;
    const std::string level = Utilities::GetDiffficultyString(static_cast<GAMEPLAY_DIFICULTY>(difficulty));
    const std::string mode = Utilities::GetRaceModeFolderResName(raceMode);
    const std::string ofMode = Folder + "/Multiplayer/" + mode + "/" + level;
    std::string folder = ofMode;
    if (difficulty == 0) folder = Folder + "/Dumb";
    else if (next.m_selectedGameMode == GAME_MODE::eCAMPAIGN)
        folder = Folder + "/Campaign/" +
                 ValidateRaceType(next.m_currentRaceType ? next.m_currentRaceType->m_race_type : "") + "/" + mode +
                 "/" + level;
    m_skillLevels = AtPaceOf(ToName(next.m_selectedScene),
                             *Load<SkillLevelScriptableObject>(folder, ofMode, level, "SkillLevelData"));
    m_aggressionData = Load<AggressivenessProperties>(folder, ofMode, level, "AggressivenessLevelData");
    m_aiGroupData = Load<AIlGroupData>(folder, ofMode, level, "AIGroupInitialiseData");
}

std::string SceneData::ValidateRaceType(std::string_view raceType) {
    constexpr std::array<std::string_view, 4> sizes{"1_vs_1", "1_vs_2", "1_vs_3", "1_vs_4"};
    return std::string(std::ranges::find(sizes, raceType) == sizes.end() ? "free_for_all" : raceType);
}

void SceneData::CleanUp() {
    sceneDataParameter = {};
    m_skillLevels.reset();
    m_aggressionData.reset();
    m_aiGroupData.reset();
}
