/*
 * Compares three manifests, fetches bundles through BundleRequest and hands out opened
 * AssetBundles. Init has to come first, since lookups by name search the lists that TakeManifests
 * fills. Both kinds of download go through Send, wait for the request and end in Finish, which
 * notes the bundle in the player's manifest and removes other versions. Orders of several bundles
 * run one after the other, while a single download starts beside them. What a failure holds up
 * lies in m_stopped until OnFocus puts it back.
 */
#include "AssetBundleUtility.h"

#include "BundleFolder.h"
#include "BundleRequest.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "game/backend/ozyx/OzyLog.h"

using namespace engine;

REGISTER_COMPONENT(AssetBundleUtility)

namespace {

std::string Join(const std::vector<std::string>& names) {
    std::string text;
    for (const std::string& name : names) text += (text.empty() ? "" : ",") + name;
    return text;
}

// Stands in for a manifest entry in results that have none; its version stays -1.
BundleInfoRef Named(const std::string& name) { return std::make_shared<BundleInfo>(BundleInfo{.name = name}); }

} // namespace

void AssetBundleUtility::OnCreate() { BundleFolder::DeleteFresh(); }

// ---- The manifests

void AssetBundleUtility::Init(const std::string& onlineManifestUrl, const std::string& manifestName,
                              OnInit onComplete) {
    // Must come before the callback is set, because it clears that too. Orders that still wait are
    // dropped without a call back.
    ResetAll();
    mInitCompleteCallBack = std::move(onComplete);
    mManifestName = manifestName;
    const std::string address = onlineManifestUrl + "/" + manifestName;
    OzyLog::Log("Online Manifest Path: " + address);
    Http::Get().Send({.address = address, .seconds = 20, .mostBytes = BundleManifest::MostBytes},
                     IfAlive(this, [this](const HttpReply& reply) { TakeManifests(reply.body, reply.error); }));
}

// Leaves requests under way and m_isDownloading alone: DownloadOrders goes on with the order it
// has taken out and clears the flag at its end. The shipped list stays until TakeManifests
// replaces it.
void AssetBundleUtility::ResetAll() {
    for (BundleList* list :
         {&mBundlesToBeDownloaded, &mOnlineBundleManifest, &mLocalBundleManifest, &mBundleSuccessfullyDownloaded})
        list->clear();
    m_orders.clear();
    m_stopped.clear();
    mInitCompleteCallBack = nullptr;
}

void AssetBundleUtility::TakeManifests(const std::string& online, std::string fault) {
    mLocalBundleManifest = BundleManifest::ReadLocal(mManifestName);
    std::string shippedFault;
    auto shipped = BundleManifest::Read(ReadFile(GameFolder() + "assets/StreamingBundleManifest.json"), shippedFault);
    if (!shipped) LogError("StreamingBundleManifest cannot be read: " + shippedFault);
    mStreamingBundleManifest = std::move(shipped).value_or(BundleList{});

    // The text is parsed only if the transfer went well, and Read puts its own reason into fault,
    // so one string covers both kinds of failure. Without a usable list the player's own takes its
    // place, and FindNewer compares that list with itself.
    auto list = fault.empty() ? BundleManifest::Read(online, fault) : std::nullopt;
    mOnlineBundleManifest = list ? *std::move(list) : mLocalBundleManifest;
    mBundlesToBeDownloaded = BundleManifest::FindNewer(mOnlineBundleManifest, mLocalBundleManifest);

    const std::string message = fault.empty() ? "" : "Manifest Download Failed: " + fault;
    // Taken out before the call, so that a callback that calls Init again does not lose the new
    // one set there.
    const OnInit onComplete = std::exchange(mInitCompleteCallBack, nullptr);
    if (onComplete) onComplete(fault.empty(), message);
    else if (!message.empty()) LogError(message);
}

bool AssetBundleUtility::IsBundleLatestInStreamingAssets(const std::string& name) const {
    const BundleInfoRef shipped = BundleManifest::Find(mStreamingBundleManifest, name),
                        online = BundleManifest::Find(mOnlineBundleManifest, name);
    return shipped && (!online || shipped->version > online->version);
}

BundleInfoRef AssetBundleUtility::GetBundle(const std::string& name) const {
    // The server's lists come first, so its version wins over the player's; the local list still
    // answers for bundles that the server does not name.
    for (const BundleList* list : {&mBundlesToBeDownloaded, &mOnlineBundleManifest, &mLocalBundleManifest})
        if (BundleInfoRef found = BundleManifest::Find(*list, name)) return found;
    LogError("Bundle Not found in the list: " + name);
    return nullptr;
}

// Writes to the player's folder, not just to memory: Update merges the finished downloads into the
// local list, and the file is written only if that was worth it. The notes are cleared either way,
// so a second call, as when the focus is lost, has nothing to do.
void AssetBundleUtility::WriteManifestToMemory() {
    if (BundleManifest::Update(mLocalBundleManifest, mBundleSuccessfullyDownloaded))
        BundleManifest::WriteLocal(mManifestName, mLocalBundleManifest);
    mBundleSuccessfullyDownloaded.clear();
}

// ---- Downloads

void AssetBundleUtility::DownloadAssetBundle(const std::string& bundleUrl, const std::vector<std::string>& names,
                                             bool isLoading, const OnResult& onResult) {
    if (names.empty()) return onResult({false, "BundleNames list is empty.", Named(""), nullptr});
    Order order{bundleUrl, isLoading, onResult, {}};
    std::vector<std::string> missing;
    for (const std::string& name : names)
        if (const BundleInfoRef info = GetBundle(name)) order.mDownLoadList.push_back(info);
        else missing.push_back(name);
    // One unknown name holds up the whole call: for a, b and c with b unknown there is one
    // callback that names b, while a and c wait in m_stopped for the focus.
    if (!missing.empty()) {
        if (!order.mDownLoadList.empty()) m_stopped.push_back(std::move(order));
        return onResult({false, "Asset bundles not found in the list.", Named(Join(missing)), nullptr});
    }
    m_orders.push_back(std::move(order));
    // exchange gives the old value, so a routine starts only if none is running; a running one
    // finds the new order in its loop.
    if (!std::exchange(m_isDownloading, true)) StartRoutine(DownloadOrders());
}

Routine AssetBundleUtility::DownloadOrders() {
    while (!m_orders.empty()) {
        // Moved out of the queue, as calls during the wait may add orders or, through ResetAll,
        // clear them.
        Order order = std::move(m_orders.front());
        m_orders.pop_front();
        std::string someCame;
        while (!order.mDownLoadList.empty()) {
            const BundleInfoRef info = order.mDownLoadList.front();
            order.mDownLoadList.pop_front();
            const std::string address = order.mBundleURI + "/" + info->name;
            const auto request = Send(address, info);
            co_await Until([&request] { return request->IsDone(); });
            const BundleResult result = Finish(request, address, info, order.bMainLoadInMemory);
            if (!result.isSuccess) {
                Tell(order.mMainCallback, {false, "Bundle download failed." + someCame, info, nullptr});
                // The failed bundle is off the list already, so only those after it are put aside:
                // if b of a, b and c fails, a and b have been reported and c waits. The next order
                // still gets its turn.
                if (!order.mDownLoadList.empty()) m_stopped.push_back(std::move(order));
                break;
            }
            Tell(order.mMainCallback, result);
            someCame = "Some bundles were downloaded successfully. You can check with GetLoadedAssetBundles().";
        }
    }
    m_isDownloading = false;
}

void AssetBundleUtility::OnFocus(bool hasFocus) {
    if (!hasFocus) return WriteManifestToMemory();
    // They queue up behind the orders that already wait. A running DownloadOrders picks them up,
    // otherwise one is started.
    for (Order& order : std::exchange(m_stopped, {})) m_orders.push_back(std::move(order));
    if (!m_orders.empty() && !std::exchange(m_isDownloading, true)) StartRoutine(DownloadOrders());
}

void AssetBundleUtility::DownloadAssetBundle(const std::string& bundleUrl, const std::string& name, bool isLoading,
                                             OnResult onResult) {
    const BundleInfoRef info = GetBundle(name);
    if (!info) return onResult({false, "Asset bundle not found in the list.", nullptr, nullptr});
    OzyLog::Log("AssetBundle URL: " + bundleUrl + "/" + name);
    StartRoutine(DownloadOne(bundleUrl + "/" + name, info, isLoading, std::move(onResult)));
}

// Takes its arguments by value, since the routine outlives the call that started it. The exact
// reason of a failure is in the log from Finish; the caller gets a general message.
Routine AssetBundleUtility::DownloadOne(std::string address, BundleInfoRef info, bool isLoading, OnResult onResult) {
    const auto request = Send(address, info);
    co_await Until([&request] { return request->IsDone(); });
    BundleResult result = Finish(request, address, info, isLoading);
    if (!result.isSuccess) result.message = "Bundle download failed.";
    Tell(onResult, result);
}

// Returns the running request if the file is being downloaded.
std::shared_ptr<BundleRequest> AssetBundleUtility::Send(const std::string& address, const BundleInfoRef& info) {
    // Requests are the same if path and version agree, as the host is not part of the file's name.
    // Those who wait share the request, and each of them calls Finish for it.
    const std::string file = BundleFolder::FileOf(address, info->version);
    for (const auto& request : mWebRequestList)
        if (request->GetFile() == file) return request;
    const auto request = mWebRequestList.emplace_back(std::make_shared<BundleRequest>(address, info->version));
    ++mCurrentNumberOfBundlesDownloaded;
    StartRoutine(request->Send());
    return request;
}

// Runs once for each waiter, not for each request: a second one finds nothing to erase and notes
// the bundle again, which does no harm to the list, as Update keeps the higher version.
BundleResult AssetBundleUtility::Finish(const std::shared_ptr<BundleRequest>& request, const std::string& address,
                                        const BundleInfoRef& info, bool isLoading) {
    std::erase(mWebRequestList, request);
    if (!request->GetError().empty()) {
        LogWarning("The bundle " + info->name + " did not come: " + request->GetError());
        return {false, request->GetError(), info, nullptr};
    }
    mBundleSuccessfullyDownloaded.push_back(info);
    WriteManifestToMemory(); // at once: the game may be ended at any moment
    // Only after the manifest was written: if the game ends between the two steps, the older file
    // is still there beside the new one.
    BundleFolder::DeleteOthers(address, info->version);
    // An open bundle is shared instead of opened twice. The result is a success even if isLoading
    // is false or Load gives null, so callers have to check assetBundle as well.
    auto bundle = isLoading ? CheckIfAlreadyLoaded(info->name) : nullptr;
    if (isLoading && !bundle) bundle = AssetBundle::Load(info->name, request->GetFile());
    return {true, "Success", info, bundle};
}

// Guarded, because an error that left DownloadOrders would skip the line that clears
// m_isDownloading, and no later order would start.
void AssetBundleUtility::Tell(const OnResult& onResult, const BundleResult& result) const {
    GetWorld().Guard(this, "what waits for a bundle", [&] { onResult(result); });
}

// With nothing under way this is 1 once a download was begun, even if it failed, and 0 before the
// first.
float AssetBundleUtility::DownloadPercent() const {
    if (!mWebRequestList.empty()) return mWebRequestList.back()->GetProgress();
    return mCurrentNumberOfBundlesDownloaded > 0 ? 1 : 0;
}

// ---- Bundles that are there

void AssetBundleUtility::LoadBundlesFromStreamingAssets(const std::vector<std::string>& names,
                                                        const OnResults& onResults) {
    std::vector<BundleResult> results;
    // The inner call reports before it returns, so the lambda may hold results by reference.
    // Bundles that are open already get no entry, and onResults is called even if the list stays
    // empty.
    for (const std::string& name : names)
        if (!CheckIfAlreadyLoaded(name))
            LoadBundlesFromStreamingAssets(name, [&](const BundleResult& result) { results.push_back(result); });
    onResults(results);
}

void AssetBundleUtility::LoadBundlesFromStreamingAssets(const std::string& name, const OnResult& onResult) {
    const std::string file = BundleManifest::ShippedFolder() + name;
    // The name comes straight from the caller, not from a manifest that Read has filtered, so it
    // is checked before it is used as a path.
    const auto bundle = IsPlainPath(name) && FileExists(file) ? AssetBundle::Load(name, file) : nullptr;
    OzyLog::Log("Loading from Streaming assets: " + file + " :: success: " + (bundle ? "True" : "False"));
    onResult({bundle != nullptr, bundle ? "Bundle loaded from streaming assets." : "Bundle does not exist: " + file,
              Named(name), bundle});
}

std::shared_ptr<AssetBundle> AssetBundleUtility::LoadEarlierDownload(const std::string& bundleUrl,
                                                                     const std::string& name) {
    const BundleInfoRef held = BundleManifest::Find(mLocalBundleManifest, name),
                        shipped = BundleManifest::Find(mStreamingBundleManifest, name);
    // A newer shipped bundle wins over the download: held 3 and shipped 4 give null, held 3 and
    // shipped 3 go on to the download.
    if (!held || (shipped && shipped->version > held->version)) return nullptr;
    // The file carries the version that is held, which may be lower than the online one.
    const std::string file = BundleFolder::FileOf(bundleUrl + "/" + name, held->version);
    return FileExists(file) ? AssetBundle::Load(name, file) : nullptr;
}
