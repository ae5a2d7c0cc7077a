#pragma once
// What the master configuration tells the library: updates, maintenance and where the backend is.
#include "Response.h"
#include "engine/core/Json.h"

namespace OzyX {

struct AdsConfig {
    int launchDelay = 0, delayBetweenTwoAds = 0, delayAfterRewarded = 0;
    bool isPayingUser = false, isActive = false;
    FIELDS(launchDelay, delayBetweenTwoAds, delayAfterRewarded, isPayingUser, isActive)
};

struct OzyData {
    OzyX::AdsConfig AdsConfig;
    FIELDS(AdsConfig)
};

struct ConfigData {
    std::optional<OzyData> data;
    FIELDS(data)
};

struct FuConfig {                // forced updates
    std::string current_version; // the newest build
    std::string last_fu_version; // every older build must be updated
    bool is_force_update = false;
    std::string skip_update_text, force_update_text;
    std::vector<std::string> device_ids; // never forced
    FIELDS(current_version, last_fu_version, is_force_update, skip_update_text, force_update_text, device_ids)
};

struct SumConfig { // maintenance
    bool is_sum = false;
    std::string sum_text;
    std::vector<std::string> device_ids; // may play all the same
    FIELDS(is_sum, sum_text, device_ids)
};

struct PlatformConfig {
    std::optional<FuConfig> fu_config;
    std::optional<SumConfig> sum_config;
    FIELDS(fu_config, sum_config)
};

struct Detail {
    std::string PointToSpace, AppType;
    bool IsDebugBuild = false;
    std::string GameFilesRoot;
    std::vector<std::string> DeviceIds;
    FIELDS(PointToSpace, AppType, IsDebugBuild, GameFilesRoot, DeviceIds)
};

struct GameVersion {
    std::string DefaultGameFilesRoot, Version, DefaultBuildSpace, DefaultAppType;
    bool IsDebugBuild = false;
    std::vector<Detail> Details;
    std::string GameStatus;
    std::vector<std::string> DeviceList;
    FIELDS(DefaultGameFilesRoot, Version, DefaultBuildSpace, DefaultAppType, IsDebugBuild, Details, GameStatus,
           DeviceList)
};

struct BuildSpaceModifier {
    std::string DefaultGameFilesRoot, VersionFileNameWithExtention, DefaultBuildSpace, DefaultAppType;
    bool IsDebugBuild = false;
    std::vector<GameVersion> GameVersions;
    FIELDS(DefaultGameFilesRoot, VersionFileNameWithExtention, DefaultBuildSpace, DefaultAppType, IsDebugBuild,
           GameVersions)
};

struct ServerEnvironment {
    BuildSpaceModifier build_space_modifier;
    FIELDS(build_space_modifier)
};

struct MasterConfigResponseData : BaseResponseData {
    struct Data {
        std::optional<PlatformConfig> android_config, ios_config;
        std::optional<ServerEnvironment> server_environment;
        std::optional<ConfigData> ozyx_data;
        std::optional<engine::JsonText> game_data;
        FIELDS(android_config, ios_config, server_environment, ozyx_data, game_data)
    };
    std::optional<Data> data;
    MORE_FIELDS(BaseResponseData, data)
};

} // namespace OzyX
