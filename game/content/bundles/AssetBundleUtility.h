#pragma once
// Keeps the player's bundles as new as the server's: compares the manifests, downloads bundles and opens them.
// Callbacks may come before a call returns.
#include "AssetBundle.h"
#include "BundleManifest.h"
#include "engine/core/Component.h"

#include <deque>

class BundleRequest;

class AssetBundleUtility : public engine::Component {
public:
    using OnInit = std::function<void(bool isSuccess, const std::string& message)>;
    using OnResult = std::function<void(const BundleResult&)>;
    using OnResults = std::function<void(const std::vector<BundleResult>&)>;

    // Reads all three manifests. If the server's cannot be read: the player's own.
    void Init(const std::string& onlineManifestUrl, const std::string& manifestName, OnInit onComplete);
    void ResetAll();

    // Downloads several in turn, after those that were asked for before. Calls back for each. After a failure the rest
    // waits until the window gets the focus.
    void DownloadAssetBundle(const std::string& bundleUrl, const std::vector<std::string>& names, bool isLoading,
                             const OnResult& onResult);
    // Downloads one at once, unless it is in the player's folder already.
    void DownloadAssetBundle(const std::string& bundleUrl, const std::string& name, bool isLoading, OnResult onResult);
    void LoadBundlesFromStreamingAssets(const std::vector<std::string>& names, const OnResults& onResults);
    void LoadBundlesFromStreamingAssets(const std::string& name, const OnResult& onResult);
    // The last downloaded version, if a newer one cannot be had.
    std::shared_ptr<AssetBundle> LoadEarlierDownload(const std::string& bundleUrl, const std::string& name);

    bool IsBundleLatestInStreamingAssets(const std::string& name) const; // whether the shipped one is to be used
    BundleInfoRef GetBundle(const std::string& name) const;
    std::shared_ptr<AssetBundle> CheckIfAlreadyLoaded(const std::string& name) const {
        return AssetBundle::FindLoaded(name);
    }
    void WriteManifestToMemory();

    const BundleList& GetToBeDownloadedBundleInfos() const { return mBundlesToBeDownloaded; }
    const BundleList& GetOnlineBundleInfos() const { return mOnlineBundleManifest; }
    const BundleList& GetLocalBundleInfos() const { return mLocalBundleManifest; }
    int DownloadProgress() const { return mCurrentNumberOfBundlesDownloaded; } // how many were begun
    float DownloadPercent() const;                                             // 0..1, of the one that was begun last

    void OnCreate() override;
    void OnFocus(bool hasFocus) override;

private:
    struct Order { // what one call asked for
        std::string mBundleURI;
        bool bMainLoadInMemory = false;
        OnResult mMainCallback;
        std::deque<BundleInfoRef> mDownLoadList;
    };
    void TakeManifests(const std::string& online, std::string fault);
    engine::Routine DownloadOrders();
    engine::Routine DownloadOne(std::string address, BundleInfoRef info, bool isLoading, OnResult onResult);
    std::shared_ptr<BundleRequest> Send(const std::string& address, const BundleInfoRef& info);
    BundleResult Finish(const std::shared_ptr<BundleRequest>& request, const std::string& address,
                        const BundleInfoRef& info, bool isLoading);
    void Tell(const OnResult& onResult, const BundleResult& result) const;

    std::string mManifestName;
    BundleList mOnlineBundleManifest, mLocalBundleManifest, mStreamingBundleManifest;
    BundleList mBundlesToBeDownloaded, mBundleSuccessfullyDownloaded;
    OnInit mInitCompleteCallBack;
    std::deque<Order> m_orders, m_stopped;                       // the stopped ones had a failure
    bool m_isDownloading = false;                                // the orders
    std::vector<std::shared_ptr<BundleRequest>> mWebRequestList; // under way
    int mCurrentNumberOfBundlesDownloaded = 0;
};
