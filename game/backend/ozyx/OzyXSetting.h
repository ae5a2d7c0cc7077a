#pragma once
// Where the backend is, and as which application this game speaks to it.
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <string>

namespace OzyX {

struct OzyXSetting {
    enum class Environment { Staging = 0, Production = 1 };
    enum class AppType { Main = 0, Secondary = 1 };

    std::string productionBaseUrl = "{0}/v2/play/{1}/", stagingBaseUrl = "{0}/v2/play/{1}/"; // {host}, {application id}
    std::string productionHost, stagingHost; // with scheme, without a trailing "/"
    std::string appIdProduction, secretKeyProduction, secondAppIdProduction, secondSecretKeyProduction;
    std::string appIdStaging, secretKeyStaging, secondAppIdStaging, secondSecretKeyStaging;
    std::string contentPath = "/content/"; // of the content server, on the backend's host unless it is an address
    std::string gameFilesRoot, encryptionKey;
    Environment environment = Environment::Staging;
    AppType appType = AppType::Main;
    bool ignoreBuildSpaceModification = false;
    bool isDebugBuild = false;
    bool dummyDisableInternetStat = false; // a test switch: every request ends as "no internet"
    int TimeOut = 10;                      // seconds, of every request
    bool IsFreshlaunch = false;            // this run registered the device
    FIELDS(productionBaseUrl, stagingBaseUrl, productionHost, stagingHost, appIdProduction, secretKeyProduction,
           secondAppIdProduction, secondSecretKeyProduction, appIdStaging, secretKeyStaging, secondAppIdStaging,
           secondSecretKeyStaging, contentPath, gameFilesRoot, encryptionKey, ignoreBuildSpaceModification,
           isDebugBuild, dummyDisableInternetStat, TimeOut)

    // Loaded on first use, then in production as the main application.
    static OzyXSetting& Instance();
    static std::string Host();
    static std::string AppId();
    static std::string SecretKey();
    static std::string ServiceUrl();
    static std::string ContentUrl(); // ends with "/"

    // True when the environment or the application changed.
    static bool ModifyBuildSpaceConfig(const std::string& buildSpace, const std::string& appType,
                                       const std::string& gameFilesRoot, bool isDebugBuild);
};

} // namespace OzyX
