/*
 * Finds out which of the server's files are newer than the held ones and downloads them in
 * batches. The index reply fills m_remote, SetFiles sorts newer files by checkpoint into m_newer,
 * and the file manager then asks for the checkpoints that it wants. Each such request with files
 * becomes a batch, and only the front one downloads. Replies and delayed calls work on
 * m_batches.front(), so a batch has to stay there until all its files are answered.
 */
#include "ContentDownloads.h"

#include "ContentFiles.h"
#include "engine/core/Log.h"
#include "engine/network/Http.h"
#include "engine/storage/Cipher.h"
#include "game/backend/ozyx/JsonHelper.h"
#include "game/backend/ozyx/OzyXSetting.h"

#include <algorithm>
#include <set>

using namespace engine;

namespace OzyX {

namespace {
constexpr double HeadStart = 1;   // seconds: the game's own start goes first
constexpr double FilePause = 0.5; // seconds between files
constexpr double FileSeconds = 60;
constexpr std::size_t MostIndexBytes = 1 << 20;
} // namespace

void ContentDownloads::StartSyncFiles(ContentFiles& files) {
    m_files = &files;
    mStatus = "Getting Latest File..";
    Invoke(&ContentDownloads::FetchIndex, HeadStart);
}

void ContentDownloads::Get(const std::string& url, double seconds, std::size_t mostBytes,
                           delAssetDownloadCallback onFinished) {
    m_requests.push_back(Http::Get().Send({.address = url, .seconds = seconds, .mostBytes = mostBytes},
                                          IfAlive(this, [onFinished = std::move(onFinished)](const HttpReply& reply) {
                                              // On an error the body is withheld, so that part of
                                              // a reply is not taken for content.
                                              onFinished(reply.error.empty() ? reply.body : "", reply.error);
                                          })));
}

void ContentDownloads::OnQuit() {
    for (const HttpId request : m_requests) Http::Get().Cancel(request);
}

void ContentDownloads::FetchIndex() {
    const std::string url = m_files->GetAddress() + "/Index.txt";
    // A failed fetch goes on with an empty json, because the checkpoints have to be reported even
    // without a server.
    Get(url, OzyXSetting::Instance().TimeOut, MostIndexBytes, [this, url](const std::string& json, const auto& error) {
        if (!error.empty()) LogWarning("StartSyncFiles : " + error + " | url : " + url);
        _mStartSync(json);
    });
}

// Without an index the files of this machine are the newest.
void ContentDownloads::_mStartSync(const std::string& json) {
    mStatus = "Veryfing files..";
    FillFileNameHolderList();
    std::string fault;
    m_remote = JsonHelper::FromJson<FileData>(json, &fault).value_or(std::vector<FileData>{});
    if (m_remote.empty() && !json.empty())
        LogWarning(m_files->GetAddress() + "/Index.txt lists no files" + (fault.empty() ? "" : ": " + fault));
    // An empty index skips the version check and leaves nothing to fetch. If CheckVersion refuses,
    // no newer files are queued, and the game goes on with those it holds.
    if (m_remote.empty() || CheckVersion()) SetFiles();
    else LogWarning("Force update required..");
    m_files->OnHandleFileSetSuccess(*this);
}

const FileData* ContentDownloads::FindOnServer(std::string_view name) const {
    const auto found = std::ranges::find(m_remote, name, &FileData::name);
    return found == m_remote.end() ? nullptr : &*found;
}

void ContentDownloads::SetFiles() {
    std::set<std::string_view> names; // the first of a name counts
    for (const FileData& file : m_remote) {
        const FileData* held = m_files->m_folder.Find(file.name);
        // The name is inserted before the versions are compared, so a repeated name is skipped
        // even when its first entry was not newer. With version 2 held, entries of 2 and then 5
        // for one name fetch nothing.
        if (names.insert(file.name).second && (!held || file.ver > held->ver)) AddInDownloadList(file);
    }
}

void ContentDownloads::AddInDownloadList(const FileData& file) {
    const auto named = std::ranges::find_if(
        FileNameHolderDic, [&file](const auto& each) { return std::ranges::count(each.second, file.name) > 0; });
    const bool isNamed = named != FileNameHolderDic.end();
    // Without a checkpoint that lists it, the version record is only noted in the index and no
    // file is fetched for it.
    if (file.name == VersionRecord && !isNamed) return m_files->m_folder.Learn(file);
    // Pictures that were fetched on demand are kept up to date, too.
    const bool isHeldPicture = file.type == "Texture" && m_files->m_folder.Find(file.name);
    if (!isNamed && !isHeldPicture) return;
    const auto placed = m_files->FindPlace(file);
    if (!placed) return LogWarning("The index puts " + file.name + " where it may not be: " + file.url);
    // The map is searched in the order of the enum, so a file that several checkpoints list goes
    // to the earliest of them.
    m_newer[isNamed ? named->first : FileDownloadCheckPoint::eGameLaunchCheckPoint].push_back(*placed);
}

void ContentDownloads::StartRequireFilesDownload(FileDownloadCheckPoint checkPoint) {
    std::vector<PlacedFile> files = std::exchange(m_newer[checkPoint], {});
    if (files.empty()) return m_files->OnHanldeFileDownloadSuccess({}, checkPoint);
    const std::size_t count = files.size();
    m_batches.push_back({checkPoint, std::move(files), count});
    // A batch behind another is started by UpdateProgress when its turn comes.
    if (m_batches.size() == 1) StartDownload();
}

void ContentDownloads::StartDownload() {
    // At least one download must start, or the batch would never end. Three slots for two files
    // start two, since DownloadNext returns on an empty list.
    for (int i = 0; i < std::max(1, maxDownloadQ); ++i) DownloadNext();
}

void ContentDownloads::DownloadNext() {
    Batch& batch = m_batches.front();
    if (batch.toDownload.empty()) return;
    const PlacedFile next = batch.toDownload.front();
    batch.toDownload.erase(batch.toDownload.begin());
    // Of five files, four are left after the first is taken, which shows "Downloading 1/5".
    const std::size_t taken = batch.count - batch.toDownload.size();
    mStatus = "Downloading " + std::to_string(taken) + "/" + std::to_string(batch.count);
    _DownloadOnDemand(next.file.url, [this, next](const std::string& bytes, const std::string& errorMessage) {
        Take(next, bytes, errorMessage);
    });
}

// One that fails keeps its old version, so that the next start tries again.
void ContentDownloads::Take(const PlacedFile& file, const std::string& bytes, const std::string& error) {
    if (!error.empty()) LogWarning(error + " | url : " + file.file.url);
    else if (m_files->SetAside(file, bytes)) m_batches.front().arrived.push_back(file);
    // Failures are counted too: each answer has to reach UpdateProgress, or the batch would never
    // be complete.
    Invoke(&ContentDownloads::UpdateProgress, FilePause);
}

void ContentDownloads::UpdateProgress() {
    Batch& batch = m_batches.front();
    // With three slots and five files, the first two answers start files four and five, the next
    // two find the list empty, and the fifth ends the batch.
    if (++batch.filesDownloaded < batch.count) return DownloadNext();
    mStatus = "Completed";
    // If a listener asks for another checkpoint here, its batch is queued behind this one and
    // started below. Appending to a deque leaves the reference to this batch valid.
    m_files->OnHanldeFileDownloadSuccess(batch.arrived, batch.checkPoint);
    m_batches.pop_front(); // only now: a listener may ask for the next one
    if (!m_batches.empty()) StartDownload();
}

// Also serves single pictures, which bypass the batches and count in none of them.
void ContentDownloads::_DownloadOnDemand(const std::string& aURL, delAssetDownloadCallback aOnFinished) {
    Get(aURL, FileSeconds, MostBytes, std::move(aOnFinished));
}

std::string ContentDownloads::Md5Sum(const std::string& path) { return FileExists(path) ? Md5(ReadFile(path)) : ""; }

} // namespace OzyX
