#pragma once
// Loads pictures and templates from the newest copy of a bundle: one that is open, the server's, an earlier download,
// or the shipped one. What a caller gets stays valid when its bundle is unloaded.
//     ResourceManager::instance->GetSprite("neon", "coast", [](PictureRef picture) { ... });
#include "AssetBundleUtility.h"
#include "engine/core/Event.h"

class BundleWait;

class ResourceManager : public engine::Component {
public:
    static inline engine::Ref<ResourceManager> instance;
    static const char* GetCurrentPlatform() { return BundleManifest::GetCurrentPlatform(); }

    // Addresses of folders; without a host they lie on the content server.
    std::string mStagingURL = std::string("staging/grix/AssetBundles/") + GetCurrentPlatform(), mProductionURL;
    bool mLoadFromStaging = false;
    std::string mAssetBundleManifestName = "AssetBundleManifest.txt";
    std::vector<std::string> commonSpecificAssetBundles; // that all scenes share
    std::string m_dataFileSource; // a developer's: newer data files are taken from there after each reading
    FIELDS(mStagingURL, mProductionURL, mLoadFromStaging, mAssetBundleManifestName, commonSpecificAssetBundles,
           m_dataFileSource)

    engine::Event<> OnInitComplete; // what the server has is known

    // The callbacks get null for what cannot be found. They may come at once; wrap them in IfAlive.
    template <class T>
    using Taker = std::function<void(T)>;
    using BundleRef = std::shared_ptr<AssetBundle>;
    void GetAssetBundle(const std::string& name, Taker<BundleRef> take);
    void GetPrefab(const std::string& bundle, const std::string& name, Taker<engine::Template> take);
    void GetAtlas(const std::string& bundle, const std::string& name, Taker<std::optional<SpriteAtlas>> take);
    void GetSprite(const std::string& bundle, const std::string& name, Taker<engine::PictureRef> take);
    void GetTexture(const std::string& bundle, const std::string& name, Taker<engine::PictureRef> take) {
        GetSprite(bundle, name, std::move(take)); // one kind of picture serves as both
    }
    static SpriteAtlas GetSpriteAtlas(const std::string& name); // a shipped one

    using OnResult = AssetBundleUtility::OnResult;
    void InitComplete(bool isSuccess, const std::string& message);
    void DownloadAssetBundle(const std::vector<std::string>& names, bool isLoading, const OnResult& onResult);
    void DownloadAssetBundle(const std::string& bundleUrl, const std::string& name, bool isLoading,
                             const OnResult& onResult);
    void LoadFromStreamingAssets(const std::vector<std::string>& names, const AssetBundleUtility::OnResults& onResults);
    void LoadFromStreamingAssets(const std::string& name, const OnResult& onResult);
    void AddBundleToList(const BundleResult& result);

    void UnloadAssetBundle(const std::string& name);
    void UnloadPreviousScene();
    void UnloadCommonAssetBundles();
    std::vector<std::string> GetInitialDownloadList() const;

    // The player's copy of a data file, else the shipped one. Without either nothing comes.
    void GetCSVData(const std::string& fileName, const Taker<std::string>& take);
    void DownloadLatestFile(const std::string& fileName);
    static std::string GetCSVPathStreamingAssets();
    void CO_DownloadTexture(const std::string& address, std::function<void(bool, engine::PictureRef)> take);

    void OnCreate() override;
    void OnStart() override;

private:
    std::string GetBundleUrl() const;
    engine::Routine BeginLater();
    void Begin();
    engine::Routine FindBundle(std::string name, std::string asked, Taker<BundleRef> take);

    engine::Ref<AssetBundleUtility> assetBundleUtility;
    engine::Ref<BundleWait> m_wait;
    std::map<std::string, BundleRef> loadedAssetBundles;
    std::vector<std::string> mDownloadbundleList; // what was newer at the start
    bool m_hasBegun = false, m_isReady = false;   // reading the manifests
};
