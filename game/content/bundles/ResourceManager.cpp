#include "ResourceManager.h"

#include "BundleWait.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/network/Http.h"
#include "engine/storage/Files.h"
#include "engine/text/Text.h"
#include "game/backend/ozyx/OzyLog.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/shell/Utilities.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(ResourceManager)

namespace {

void LogIfWanted(const std::string& text) {
    if (Utilities::m_canDisplayLogs) LogError(text);
}

} // namespace

void ResourceManager::OnCreate() {
    ClaimInstance(instance);
    assetBundleUtility = GetObject().Get<AssetBundleUtility>();
    m_wait = GetObject().Get<BundleWait>();
}

// ---- The start

void ResourceManager::OnStart() { StartRoutine(BeginLater()); }

// After the game's start, which it would slow down.
Routine ResourceManager::BeginLater() {
    co_await Until([this] {
        return SceneController::GetCurrentScreen() != eScreens::None &&
               !GetWorld().IsSceneLoaded(ToName(eScenes::LoadingScene));
    });
    Begin();
}

void ResourceManager::Begin() {
    if (std::exchange(m_hasBegun, true)) return;
    assetBundleUtility->Init(
        GetBundleUrl(), mAssetBundleManifestName,
        IfAlive(this, [this](bool isSuccess, const std::string& message) { InitComplete(isSuccess, message); }));
}

void ResourceManager::InitComplete(bool isSuccess, const std::string& message) {
    if (!isSuccess) LogWarning(message); // the player's own bundles are used
    mDownloadbundleList.clear();
    for (const BundleInfoRef& info : assetBundleUtility->GetToBeDownloadedBundleInfos())
        mDownloadbundleList.push_back(info->name);
    m_isReady = true;
    OnInitComplete.Raise();
    if (!mDownloadbundleList.empty()) DownloadAssetBundle(mDownloadbundleList, true, [](const BundleResult&) {});
}

std::string ResourceManager::GetBundleUrl() const {
    const std::string& url = mLoadFromStaging ? mStagingURL : mProductionURL;
    return url.find("://") == url.npos ? OzyX::OzyXSetting::ContentUrl() + url : url;
}

// ---- Bundles

void ResourceManager::DownloadAssetBundle(const std::vector<std::string>& names, bool isLoading,
                                          const OnResult& onResult) {
    std::vector<std::string> shipped, others;
    for (const std::string& name : names)
        (assetBundleUtility->IsBundleLatestInStreamingAssets(name) ? shipped : others).push_back(name);
    assetBundleUtility->DownloadAssetBundle(GetBundleUrl(), others, isLoading,
                                            [this, onResult](const BundleResult& result) {
                                                AddBundleToList(result);
                                                onResult(result);
                                            });
    LoadFromStreamingAssets(shipped, [&onResult](const std::vector<BundleResult>& results) {
        for (const BundleResult& result : results) onResult(result);
    });
}

void ResourceManager::DownloadAssetBundle(const std::string& bundleUrl, const std::string& name, bool isLoading,
                                          const OnResult& onResult) {
    assetBundleUtility->DownloadAssetBundle(bundleUrl, name, isLoading, [this, onResult](const BundleResult& result) {
        AddBundleToList(result);
        onResult(result);
    });
}

void ResourceManager::LoadFromStreamingAssets(const std::vector<std::string>& names,
                                              const AssetBundleUtility::OnResults& onResults) {
    assetBundleUtility->LoadBundlesFromStreamingAssets(names, [&](const std::vector<BundleResult>& results) {
        for (const BundleResult& result : results) AddBundleToList(result);
        onResults(results);
    });
}

void ResourceManager::LoadFromStreamingAssets(const std::string& name, const OnResult& onResult) {
    assetBundleUtility->LoadBundlesFromStreamingAssets(name, [&](const BundleResult& result) {
        AddBundleToList(result);
        onResult(result);
    });
}

void ResourceManager::AddBundleToList(const BundleResult& result) {
    if (result.isSuccess && result.assetBundle) loadedAssetBundles.emplace(result.bundleInfo->name, result.assetBundle);
}

void ResourceManager::GetAssetBundle(const std::string& a_name, Taker<BundleRef> take) {
    const std::string name = Lower(a_name);
    if (const auto found = loadedAssetBundles.find(name); found != loadedAssetBundles.end()) {
        OzyLog::LogWarning("ASSET BUNDLE FROM LIST: " + name, DebugTags::AssetBundle);
        return take(found->second);
    }
    StartRoutine(FindBundle(name, a_name, std::move(take)));
}

Routine ResourceManager::FindBundle(std::string name, std::string asked, Taker<BundleRef> take) {
    const BundleWait::Turn turn(m_wait);
    Begin();
    co_await Until([this] { return m_isReady; });
    const auto result = std::make_shared<std::optional<BundleResult>>();
    const OnResult keep = [result](const BundleResult& came) { *result = came; };
    if (!assetBundleUtility->IsBundleLatestInStreamingAssets(name)) {
        OzyLog::LogError("ASSET BUNDLE DOWNLOADING: " + name, DebugTags::AssetBundle);
        DownloadAssetBundle(GetBundleUrl(), name, true, keep);
        co_await Until([&result] { return result->has_value(); });
        if (!(*result)->assetBundle) {
            const auto earlier = assetBundleUtility->LoadEarlierDownload(GetBundleUrl(), name);
            if (earlier) *result = {true, "", std::make_shared<BundleInfo>(BundleInfo{.name = name}), earlier};
            AddBundleToList(**result);
        }
    }
    if (!*result || !(*result)->assetBundle) {
        OzyLog::LogError("ASSET BUNDLE STREAMING ASSETS: " + name, DebugTags::AssetBundle);
        LoadFromStreamingAssets(name, keep);
    }
    const BundleRef bundle = (*result)->assetBundle;
    if (!bundle) {
        OzyLog::LogError("Didn't Find bundle anywhere. Bundle name: " + name);
        LogIfWanted("No assetbundle found with name " + asked);
    }
    take(bundle);
}

void ResourceManager::UnloadAssetBundle(const std::string& name) { loadedAssetBundles.erase(name); }
void ResourceManager::UnloadPreviousScene() {
    for (const std::string& name : mDownloadbundleList) UnloadAssetBundle(name);
}
void ResourceManager::UnloadCommonAssetBundles() {
    for (const std::string& name : commonSpecificAssetBundles) UnloadAssetBundle(name);
}

std::vector<std::string> ResourceManager::GetInitialDownloadList() const {
    std::vector<std::string> names = commonSpecificAssetBundles;
    names.insert(names.end(), mDownloadbundleList.begin(), mDownloadbundleList.end());
    return names;
}

// ---- What lies in them

void ResourceManager::GetPrefab(const std::string& bundle, const std::string& name, Taker<Template> take) {
    GetAssetBundle(bundle, [name, take = std::move(take)](const BundleRef& found) {
        take(found ? found->LoadTemplate(name) : nullptr);
    });
}

void ResourceManager::GetAtlas(const std::string& bundle, const std::string& name,
                               Taker<std::optional<SpriteAtlas>> take) {
    GetAssetBundle(bundle, [name, take = std::move(take)](const BundleRef& found) {
        take(found ? std::optional(found->LoadAtlas(name)) : std::nullopt);
    });
}

void ResourceManager::GetSprite(const std::string& bundle, const std::string& name, Taker<PictureRef> take) {
    GetAssetBundle(bundle, [name, take = std::move(take)](const BundleRef& found) {
        take(found ? found->LoadPicture(name) : nullptr);
    });
}

SpriteAtlas ResourceManager::GetSpriteAtlas(const std::string& name) {
    const std::string folder = GameFolder() + "assets/SlotIcons/" + name + "/SlotIcons_" + name + "/";
    SpriteAtlas atlas;
    for (const std::string& file : ListFiles(folder, ".png"))
        atlas[file.substr(0, file.size() - 4)] = DecodePicture(ReadFile(folder + file));
    return atlas;
}

void ResourceManager::CO_DownloadTexture(const std::string& address, std::function<void(bool, PictureRef)> take) {
    Http::Get().Send({.address = address}, IfAlive(this, [take = std::move(take)](const HttpReply& reply) {
                         if (!reply.error.empty()) OzyLog::LogError("Error in Texture Download: " + reply.error);
                         take(reply.error.empty(), reply.error.empty() ? DecodePicture(reply.body) : nullptr);
                     }));
}

// ---- Data files

std::string ResourceManager::GetCSVPathStreamingAssets() {
    return GameFolder() + "assets/platform_android/balancingfiles/";
}

void ResourceManager::GetCSVData(const std::string& fileName, const Taker<std::string>& take) {
    if (!IsPlainPath(fileName)) return LogIfWanted("Error in File Download: " + fileName + " is no path");
    std::string text = ReadFile(DataFolder() + fileName);
    if (text.empty()) text = ReadFile(GetCSVPathStreamingAssets() + fileName);
    if (text.empty()) LogIfWanted("Error in File Download: there is no " + fileName);
    else take(text);
    DownloadLatestFile(fileName);
}

void ResourceManager::DownloadLatestFile(const std::string& fileName) {
    if (m_dataFileSource.empty() || !IsPlainPath(fileName)) return;
    Http::Get().Send({.address = m_dataFileSource + "/" + fileName}, [fileName](const HttpReply& reply) {
        LogIfWanted("DATABASE download: " + std::string(reply.error.empty() ? "True" : "False"));
        if (reply.error.empty()) WriteFile(DataFolder() + fileName, reply.body);
    });
}
