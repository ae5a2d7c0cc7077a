// For a faulty file the game silently uses built-in values, so only this test finds the mistake.
#include "engine/storage/GameFile.h"
#include "game/content/TextureData.h"
#include "game/race/items/DynamicVehicleDataScriptableObject.h"
#include "game/race/items/ObstacleScriptableObject.h"
#include "game/race/items/SO_ObstaclesInfoID.h"
#include "game/race/items/SO_PickUpInfoID.h"
#include "game/vehicles/ai/AIlGroupData.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/SkillLevelScriptableObject.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace engine;

namespace {

template <class T>
void Read(const std::string& path) {
    std::string fault;
    EXPECT_TRUE(TryGameFile<T>(path, fault)) << fault;
}

TEST(OwnFiles, HoldWhatTheirRecordsKnow) {
    Read<ObstacleScriptableObject>("assets/obstacles.json");
    for (const std::string& name : ListFiles(GameFolder() + "assets/Images/TextureData", ".json"))
        Read<TextureData>("assets/Images/TextureData/" + name);
    const std::string levels = "assets/VehicleScriptableDataDifficulty/";
    for (const auto& file : std::filesystem::recursive_directory_iterator(GameFolder() + levels)) {
        const std::string name = file.path().filename().string();
        const std::string path = std::filesystem::relative(file.path(), GameFolder()).string();
        const std::string folder = file.path().parent_path().filename().string();
        if (folder == "Z_Static_Obs_IDs") Read<SO_ObstaclesInfoID>(path);
        else if (folder == "Z_PickUp_Obs_IDs") Read<SO_PickUpInfoID>(path);
        else if (folder == "Z_Dynamic_Obs_IDs") Read<DynamicVehicleDataScriptableObject>(path);
        else if (name == "SkillLevelData.json") Read<SkillLevelScriptableObject>(path);
        else if (name == "AggressivenessLevelData.json") Read<AggressivenessProperties>(path);
        else if (name == "AIGroupInitialiseData.json") Read<AIlGroupData>(path);
        else EXPECT_TRUE(file.is_directory()) << path << " is read by nobody";
    }
}

} // namespace
