#include "OzyXSetting.h"

#include "ServerEnvironmentCheat.h"
#include "engine/storage/Settings.h"
#include "engine/text/Text.h"

#include <array>

namespace OzyX {

namespace {

// One of four values: production or staging, of the main or the secondary application.
std::string Choose(const std::array<std::string OzyXSetting::*, 4>& fields) {
    const OzyXSetting& setting = OzyXSetting::Instance();
    const int staging = setting.environment == OzyXSetting::Environment::Staging ? 2 : 0;
    const int secondary = setting.appType == OzyXSetting::AppType::Secondary ? 1 : 0;
    return setting.*fields[static_cast<std::size_t>(staging + secondary)];
}

template <class T>
bool Switch(T& value, T wanted) {
    const bool isChanged = value != wanted;
    value = wanted;
    return isChanged;
}

} // namespace

OzyXSetting& OzyXSetting::Instance() {
    static OzyXSetting setting = [] {
        auto loaded = engine::LoadSettings<OzyXSetting>("OzyXSetting");
        loaded.environment = Environment::Production;
        loaded.appType = AppType::Main;
        return loaded;
    }();
    return setting;
}

std::string OzyXSetting::Host() {
    const OzyXSetting& setting = Instance();
    return setting.environment == Environment::Production ? setting.productionHost : setting.stagingHost;
}

std::string OzyXSetting::AppId() {
    return Choose({&OzyXSetting::appIdProduction, &OzyXSetting::secondAppIdProduction, &OzyXSetting::appIdStaging,
                   &OzyXSetting::secondAppIdStaging});
}

std::string OzyXSetting::SecretKey() {
    return Choose({&OzyXSetting::secretKeyProduction, &OzyXSetting::secondSecretKeyProduction,
                   &OzyXSetting::secretKeyStaging, &OzyXSetting::secondSecretKeyStaging});
}

std::string OzyXSetting::ServiceUrl() {
    const OzyXSetting& setting = Instance();
    const bool isProduction = setting.environment == Environment::Production;
    return engine::Format(isProduction ? setting.productionBaseUrl : setting.stagingBaseUrl, {Host(), AppId()});
}

std::string OzyXSetting::ContentUrl() {
    const std::string& path = Instance().contentPath;
    return path.find("://") == path.npos ? Host() + path : path;
}

bool OzyXSetting::ModifyBuildSpaceConfig(const std::string& buildSpace, const std::string& appType,
                                         const std::string& gameFilesRoot, bool isDebugBuild) {
    OzyXSetting& setting = Instance();
    if (setting.ignoreBuildSpaceModification) return false;
    setting.gameFilesRoot = gameFilesRoot;
    setting.isDebugBuild = isDebugBuild;
    if (ServerEnvironmentCheat::IsCheatEnvironmentEnabled()) {
        setting.environment = static_cast<Environment>(ServerEnvironmentCheat::GetCheatHost());
        setting.appType = static_cast<AppType>(ServerEnvironmentCheat::GetCheatAppType());
        return false;
    }
    const std::string space = engine::Lower(buildSpace), type = engine::Lower(appType);
    bool isChanged = false;
    if (space == "production") isChanged |= Switch(setting.environment, Environment::Production);
    if (space == "staging") isChanged |= Switch(setting.environment, Environment::Staging);
    if (type == "main") isChanged |= Switch(setting.appType, AppType::Main);
    if (type == "secondary") isChanged |= Switch(setting.appType, AppType::Secondary);
    return isChanged;
}

} // namespace OzyX
