/*
 * Fetches a manifest of bundles, compares it with the local one, and downloads bundles or loads
 * the shipped ones. Init has to succeed before DownloadAssetBundle, which looks names up in the
 * lists that TakeManifest fills. Each download runs as two routines, one sending the request and
 * one waiting for its end; a finished bundle is noted in mBundleSuccessfullyDownloaded. Losing
 * focus merges those notes into the local manifest and writes it if something changed.
 */
#include "AssetBundleUtilitySimple.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/network/Http.h"
#include "engine/storage/Files.h"
#include "game/content/bundles/BundleRequest.h"

using namespace engine;

namespace ABUtility {

REGISTER_COMPONENT(AssetBundleUtilitySimple)

AssetBundleUtilitySimple* AssetBundleUtilitySimple::instance() {
    if (!mInstance) mInstance = World::Get().FindFirst<AssetBundleUtilitySimple>();
    return mInstance;
}

void AssetBundleUtilitySimple::Init(const std::string& manifestUrl, const std::string& manifestName,
                                    OnInit onComplete) {
    for (BundleList* list :
         {&mBundlesToBeDownloaded, &mOnlineBundleManifest, &mLocalBundleManifest, &mBundleSuccessfullyDownloaded})
        list->clear();
    mInitCompleteCallBack = std::move(onComplete);
    mManifestName = manifestName;
    const std::string address = manifestUrl + "/" + manifestName;
    LogInfo("Online Manifest Path: " + address);
    // The reply comes later, when this component may be gone; the callback captures this and is
    // therefore wrapped in IfAlive.
    Http::Get().Send({.address = address, .seconds = 20, .mostBytes = BundleManifest::MostBytes},
                     IfAlive(this, [this](const HttpReply& reply) { TakeManifest(reply.body, reply.error); }));
}

// fault holds the transfer's error at first; if there was none, Read gets it to fill in its own.
// After a failure the lists stay empty, as Init left them.
void AssetBundleUtilitySimple::TakeManifest(const std::string& text, std::string fault) {
    if (auto online = fault.empty() ? BundleManifest::Read(text, fault) : std::nullopt) {
        mOnlineBundleManifest = *std::move(online);
        mLocalBundleManifest = BundleManifest::ReadLocal(mManifestName);
        mBundlesToBeDownloaded = BundleManifest::FindNewer(mOnlineBundleManifest, mLocalBundleManifest);
    }
    const std::string message = fault.empty() ? "" : "Manifest Download Failed: " + fault;
    // The member is emptied before the call, so a callback that calls Init again can store a new
    // one without losing it afterwards.
    const OnInit onComplete = std::exchange(mInitCompleteCallBack, nullptr);
    if (onComplete) onComplete(message.empty(), message);
    else if (!message.empty()) LogError(message);
}

// The order decides whose version is requested: an entry from the online manifest is found before
// the local one of the same name.
BundleInfoRef AssetBundleUtilitySimple::GetBundle(const std::string& name) const {
    for (const BundleList* list : {&mBundlesToBeDownloaded, &mOnlineBundleManifest, &mLocalBundleManifest})
        if (BundleInfoRef found = BundleManifest::Find(*list, name)) return found;
    LogError("Bundle Not found in the list: " + name);
    return nullptr;
}

void AssetBundleUtilitySimple::DownloadAssetBundle(const std::string& bundleUrl, const std::string& name,
                                                   bool isLoading, OnResult onResult) {
    const BundleInfoRef info = GetBundle(name);
    if (!info) return onResult({false, "Asset bundle not found in the list.", nullptr, nullptr});
    const std::string address = bundleUrl + "/" + info->name;
    LogInfo("AssetBundle URL: " + address);
    const auto request = mWebRequestList.emplace_back(std::make_shared<BundleRequest>(address, info->version));
    StartRoutine(request->Send());
    StartRoutine(Download(request, info, isLoading, std::move(onResult)));
}

// The request and info are taken by value, so the coroutine keeps them alive across the wait and
// after the request has left mWebRequestList.
Routine AssetBundleUtilitySimple::Download(std::shared_ptr<BundleRequest> request, BundleInfoRef info, bool isLoading,
                                           OnResult onResult) {
    co_await Until([&request] { return request->IsDone(); });
    std::erase(mWebRequestList, request);
    if (!request->GetError().empty()) {
        onResult({false, "Bundle download failed.", info, nullptr});
        co_return;
    }
    mBundleSuccessfullyDownloaded.push_back(info);
    // A success without isLoading carries a null bundle, so callers must go by the success flag.
    onResult({true, "Success", info, isLoading ? AssetBundle::Load(info->name, request->GetFile()) : nullptr});
}

void AssetBundleUtilitySimple::OnFrame() {
    // Follows just the request added last; with none under way the last value stays.
    if (!mWebRequestList.empty()) DownloadPercent = mWebRequestList.back()->GetProgress();
}

void AssetBundleUtilitySimple::LoadBundlesFromStreamingAssets(const std::vector<std::string>& names,
                                                              const OnResults& onResults) const {
    std::vector<BundleResult> results;
    for (const std::string& name : names) {
        const std::string file = BundleManifest::ShippedFolder() + name;
        // IsPlainPath comes first, so the disk is not asked about a name it rejects. A failed name
        // still gets its result, which keeps results in step with names.
        const auto bundle = IsPlainPath(name) && FileExists(file) ? AssetBundle::Load(name, file) : nullptr;
        if (!bundle) LogError("File does not exists: " + file);
        results.push_back({bundle != nullptr,
                           bundle ? "Bundle loaded from streaming assets." : "Bundle does not exists: " + file,
                           std::make_shared<BundleInfo>(BundleInfo{.name = name}), bundle});
    }
    if (onResults) onResults(results);
}

void AssetBundleUtilitySimple::OnFocus(bool hasFocus) {
    if (!hasFocus) WriteManifestToMemory();
}

bool AssetBundleUtilitySimple::UpdateManifestEntries() {
    return !BundleManifest::Update(mLocalBundleManifest, mBundleSuccessfullyDownloaded);
}

void AssetBundleUtilitySimple::WriteManifestToMemory() {
    // The update has to run first: it merges the finished downloads into the list that is written
    // here.
    if (!UpdateManifestEntries()) BundleManifest::WriteLocal(mManifestName, mLocalBundleManifest);
}

} // namespace ABUtility
