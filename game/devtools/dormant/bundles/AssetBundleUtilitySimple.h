/*
 * Keeps four lists of bundles: those in the online manifest, those known locally, those newer
 * online and those fetched since Init. Work that takes time reports through a callback, on failure
 * as well as on success.
 */
#pragma once
// Dormant: a simple, independent loader of bundles. The game uses AssetBundleUtility.
#include "engine/core/Component.h"
#include "game/content/bundles/AssetBundle.h"
#include "game/content/bundles/BundleManifest.h"

class BundleRequest;

namespace ABUtility {

using ::BundleInfo;
using ::BundleManifest;
using ::BundleResult;

class AssetBundleUtilitySimple : public engine::Component {
public:
    static AssetBundleUtilitySimple* instance(); // the first in the loaded scenes, or null
    static const char* GetCurrentPlatform() { return BundleManifest::GetCurrentPlatform(); }

    using OnInit = std::function<void(bool isSuccess, const std::string& message)>;
    using OnResult = std::function<void(const BundleResult&)>;
    using OnResults = std::function<void(const std::vector<BundleResult>&)>;
    void Init(const std::string& manifestUrl, const std::string& manifestName, OnInit onComplete = {});
    // onResult is called without a check, so it must not be empty. For a name that is not listed
    // it is called before this returns.
    void DownloadAssetBundle(const std::string& bundleUrl, const std::string& name, bool isLoading, OnResult onResult);
    void LoadBundlesFromStreamingAssets(const std::vector<std::string>& names, const OnResults& onResults = {}) const;

    BundleInfoRef GetBundle(const std::string& name) const;
    BundleList& GetToBeDownloadedBundleInfos() { return mBundlesToBeDownloaded; }
    BundleList& GetOnlineBundleInfos() { return mOnlineBundleManifest; }
    BundleList& GetLocalBundleInfos() { return mLocalBundleManifest; }

    float DownloadPercent = 0; // 0..1
    void ApplicationFocusChanged(bool hasFocus) { OnFocus(hasFocus); }
    bool UpdateManifestEntries(); // true if there is nothing to write
    void WriteManifestToMemory();

    void OnFrame() override;
    void OnFocus(bool hasFocus) override;

private:
    void TakeManifest(const std::string& text, std::string fault);
    engine::Routine Download(std::shared_ptr<BundleRequest> request, BundleInfoRef info, bool isLoading,
                             OnResult onResult);

    // Looked up again by instance() whenever it is null.
    static inline engine::Ref<AssetBundleUtilitySimple> mInstance;
    std::string mManifestName;
    // TakeManifest fills three of these; mBundleSuccessfullyDownloaded grows with each finished
    // download. Init clears all four.
    BundleList mLocalBundleManifest, mOnlineBundleManifest, mBundleSuccessfullyDownloaded, mBundlesToBeDownloaded;
    // Newest last, which DownloadPercent relies on.
    std::vector<std::shared_ptr<BundleRequest>> mWebRequestList; // under way
    // Emptied just before it is called, so one Init reports at most once.
    OnInit mInitCompleteCallBack;
};

} // namespace ABUtility
