/*
 * Serves texts and pictures from a local folder and brings new ones into it. Init has to come
 * first; after it, ContentDownloads calls back to check places, set files aside and report
 * finished checkpoints. Synced files stay aside until their batch is complete, so readers see the
 * old ones until then. A picture wanted on demand is looked for in _LoadedTexures, then in the
 * folder, then on the server.
 */
#include "ContentFiles.h"

#include "ContentDownloads.h"
#include "engine/core/Log.h"
#include "engine/network/Http.h"
#include "game/backend/ozyx/OzySecurity.h"

using namespace engine;

namespace OzyX {

namespace {
constexpr const char* Texts = "BalancingFiles/";
constexpr const char* Pictures = "Assets/";
constexpr const char* NoPicture = "nofile.png";
} // namespace

void ContentFiles::Init(ContentSource source, ContentDownloads& downloads) {
    m_source = std::move(source);
    m_downloads = &downloads;
    // The folder is opened before the sync starts, because its index is what the server's versions
    // are compared with. Each content version has a folder of its own, so their files do not mix.
    m_folder.Open(DataFolder() + "CMS/android/ver" + m_source.version + "/", ReadFile(m_source.carried + "/Index.txt"));
    downloads.StartSyncFiles(*this);
}

void ContentFiles::SetDownloadStatus(FileDownloadCheckPoint aCheckPoint, bool aIsStatus) {
    if (aIsStatus) m_ready.insert(aCheckPoint);
    else m_ready.erase(aCheckPoint);
}

std::string ContentFiles::GetAddress() const {
    return m_source.server + m_source.game + "/android/ver" + m_source.version;
}

// An index comes from outside. It may name files in these two folders, of the server that it came from, and no others.
std::optional<PlacedFile> ContentFiles::FindPlace(FileData file) const {
    for (const std::string folder : {Texts, Pictures}) {
        const std::string start = GetAddress() + "/" + folder;
        if (!IsPlainName(file.name) || !file.url.starts_with(start)) continue;
        // The rest of the address must be the name itself: "Assets/my%20pic.png" fits "my
        // pic.png", but "Assets/x/my.png" does not fit "my.png". The address is then rebuilt from
        // the checked name.
        if (UnescapeUrl(file.url.substr(start.size())) != file.name) continue;
        file.url = start + EscapeUrl(file.name);
        return PlacedFile{file, folder + file.name};
    }
    return {};
}

bool ContentFiles::SetAside(const PlacedFile& arrived, const std::string& bytes) const {
    const std::string& type = arrived.file.type;
    // Decoded before it is stored, so that an error page sent in place of a picture does not
    // replace a good one.
    if (type == "Texture" && !DecodePicture(bytes)) {
        LogWarning(arrived.file.url + " is no picture");
        return false;
    }
    // A merged text is the one in use, a line break and the new part: "a" and "b" become "a\nb".
    const std::string content = type == "Texture" && m_source.hasBase64Pictures ? ToBase64(bytes)
                                : type == "merge" ? ReadText("", arrived.file.name).text + "\n" + bytes
                                                  : bytes;
    // The limit is twice that of a download, because base64 adds a third: 16 MB become about 21
    // MB, below 32. Merged texts can grow as well, and one beyond the limit is refused.
    if (content.size() <= 2 * ContentDownloads::MostBytes && m_folder.SetAside(arrived.place, content)) return true;
    LogWarning(arrived.place + " cannot be kept");
    return false;
}

void ContentFiles::OnHanldeFileDownloadSuccess(const std::vector<PlacedFile>& arrived,
                                               FileDownloadCheckPoint aCheckPoint) {
    if (!arrived.empty()) {
        // The files must be in place and the loaded pictures dropped before OnSyncCompleted is
        // raised, since a listener may read them at once.
        m_folder.PutInPlace(arrived);
        for (const PlacedFile& each : arrived) _LoadedTexures.erase(each.file.name); // whoever asks again sees the new
        OnSyncCompleted.Raise();
    }
    // Also reached with no files at all, so a checkpoint without news counts as ready. The status
    // is set before the event, so listeners find the two in agreement.
    SetDownloadStatus(aCheckPoint, true);
    HandleFileDownloadSuccess.Raise(aCheckPoint);
}

ContentFiles::Text ContentFiles::ReadText(const std::string& filePath, const std::string& fileName) const {
    // The comparison gives 1 or 0 and so cuts off a leading slash: "/modes" and "a.txt" give
    // "modes/a.txt", while "" and "a.txt" give "a.txt".
    const std::string name = filePath.substr(filePath.starts_with('/')) + (filePath.empty() ? "" : "/") + fileName;
    const std::string held = m_folder.GetPath(Texts + name), carried = m_source.carried + "/" + name;
    const bool isCarried = _Offline || !FileExists(held);
    if (isCarried && !FileExists(carried)) LogWarning(fileName + " : File Read - there is no such file");
    return {ReadFile(isCarried ? carried : held), isCarried};
}

void ContentFiles::GetFileData(const std::string& filePath, const std::string& fileName, bool isEncrypted,
                               const TextCallback& responseCallBack) const {
    const Text read = ReadText(filePath, fileName);
    responseCallBack(isEncrypted ? OzySecurity::Decrypt(read.text, m_source.secretKey) : read.text, read.isCarried);
}

PictureRef ContentFiles::ReadPicture(const std::string& name) const {
    // A name that is not plain is never joined to the folder's path and counts as empty content.
    // Base64 is undone here, as SetAside applied it.
    const std::string bytes = IsPlainName(name) ? ReadFile(m_folder.GetPath(Pictures + name)) : "";
    return DecodePicture(m_source.hasBase64Pictures ? FromBase64(bytes) : bytes);
}

PictureRef ContentFiles::GetDefaultImage(const std::string& name) {
    return DecodePicture(ReadFile(GameFolder() + "assets/platform_android/Asset/" + name));
}

void ContentFiles::GetTexture(const std::string& fileName, const PictureCallback& responseCallBack) const {
    const PictureRef held = m_folder.Find(fileName) ? ReadPicture(fileName) : nullptr;
    responseCallBack(held ? held : GetDefaultImage(NoPicture));
}

void ContentFiles::DownloadImageAsset(const std::string& aName, bool saveLocally, PictureCallback responseCallBack) {
    const auto loaded = _LoadedTexures.find(aName);
    if (loaded != _LoadedTexures.end()) return responseCallBack(loaded->second);
    if (PictureRef held = ReadPicture(aName)) return responseCallBack(_LoadedTexures[aName] = std::move(held));
    if (!IsPlainName(aName)) return responseCallBack(GetDefaultImage(NoPicture));

    auto& waiting = m_waiting[aName];
    waiting.push_back(std::move(responseCallBack));
    // Only the first caller sends a request. Three calls for one picture before its reply make one
    // download and three callbacks.
    if (waiting.size() > 1) return;
    m_downloads->_DownloadOnDemand(
        GetAddress() + "/" + Pictures + EscapeUrl(aName),
        IfAlive(this, [this, aName, saveLocally](const std::string& bytes, const std::string&) {
            const PictureRef picture = TakePicture(aName, saveLocally, bytes);
            // The list is taken out before the callbacks run, so one that asks for the same
            // picture again cannot change the list being walked.
            const auto callbacks = std::move(m_waiting.extract(aName).mapped());
            for (const PictureCallback& callback : callbacks) callback(picture);
        }));
}

PictureRef ContentFiles::TakePicture(const std::string& name, bool isKept, const std::string& bytes) {
    const PictureRef picture = DecodePicture(bytes);
    if (!picture) return GetDefaultImage(NoPicture); // and ask again next time
    const FileData* known = m_downloads->FindOnServer(name);
    // Noting the server's version keeps the next sync from fetching the same picture again.
    // Without an entry it is 0, so any higher version listed later counts as newer.
    const PlacedFile arrived{{.name = name, .ver = known ? known->ver : 0, .type = "Texture"}, Pictures + name};
    // One picture is a complete set, so it goes into place at once. One that is not kept lives
    // only in _LoadedTexures.
    if (isKept && SetAside(arrived, bytes)) m_folder.PutInPlace({arrived});
    return _LoadedTexures[name] = picture;
}

} // namespace OzyX
