#pragma once
// The base of both file managers: keeps a set of the server's files on this machine. What was never fetched comes from
// the copy that the game carries.
#include "ContentFolder.h"
#include "FileDownloadCheckPoint.h"
#include "engine/core/Component.h"
#include "engine/core/Json.h"
#include "engine/graphics/Picture.h"
#include "engine/storage/Files.h"

#include <map>
#include <set>

namespace OzyX {

class ContentDownloads;

struct ContentSource {
    std::string server; // ends with "/"
    std::string game, version;
    std::string carried;            // the folder of texts that the game brings along, with their index
    std::string secretKey;          // of encrypted texts
    bool hasBase64Pictures = false; // stored here as base64
};

// What a file manager reads from the settings.
struct ContentKey {
    std::string _SecretKey;
    FIELDS(_SecretKey)
};

class ContentFiles : public engine::Component {
public:
    using TextCallback = std::function<void(const std::string& text, bool isCarried)>;
    using PictureCallback = std::function<void(engine::PictureRef)>;

    bool _Offline = true; // reads only the texts that the game carries
    std::string _VersionString;
    FIELDS(_Offline, _VersionString)

    engine::Event<> OnSyncCompleted; // new files are in place
    engine::Event<FileDownloadCheckPoint> HandleFileDownloadSuccess;
    bool GetDownloadStatus(FileDownloadCheckPoint aCheckPoint) const { return m_ready.contains(aCheckPoint); }
    void SetDownloadStatus(FileDownloadCheckPoint aCheckPoint, bool aIsStatus);

    // `filePath` is "" or a folder that starts with "/". Callbacks may come at once, those for pictures later too.
    void GetFileData(const std::string& filePath, const std::string& fileName, bool isEncrypted,
                     const TextCallback& responseCallBack) const;
    template <class T>
    void GetFileDataBinary(const std::string& filePath, const std::string& fileName,
                           const std::function<void(std::optional<T>)>& responseCallBack) const {
        responseCallBack(engine::FromJson<T>(ReadText(filePath, fileName).text));
    }

    // A picture of the server's: fetched when it is first wanted and, if kept, renewed with the files of the launch.
    // Gives "nofile.png" if it cannot be fetched.
    void DownloadImageAsset(const std::string& aName, bool saveLocally, PictureCallback responseCallBack);
    bool HasLoaded(const std::string& aName) const { return _LoadedTexures.contains(aName); }
    void GetTexture(const std::string& fileName, const PictureCallback& responseCallBack) const; // fetches nothing
    static engine::PictureRef GetDefaultImage(const std::string& name);

    // Stores the game's own records, beside the synced files.
    template <class T>
    static bool SaveData(const std::string& aFileName, const T& data) {
        return engine::IsPlainName(aFileName) &&
               engine::WriteFile(engine::DataFolder() + aFileName + ".dat", engine::ToJson(data));
    }
    template <class T>
    static std::optional<T> LoadData(const std::string& aFileName) {
        if (!engine::IsPlainName(aFileName)) return {};
        return engine::FromJson<T>(engine::ReadFile(engine::DataFolder() + aFileName + ".dat"));
    }

protected:
    void Init(ContentSource source, ContentDownloads& downloads);
    virtual void OnHandleFileSetSuccess(ContentDownloads& downloads) = 0; // once it is known what to fetch

private:
    friend class ContentDownloads;
    std::string GetAddress() const; // of the server's copy, without a "/" at its end
    std::optional<PlacedFile> FindPlace(FileData file) const;
    bool SetAside(const PlacedFile& arrived, const std::string& bytes) const;
    void OnHanldeFileDownloadSuccess(const std::vector<PlacedFile>& arrived, FileDownloadCheckPoint aCheckPoint);

    struct Text {
        std::string text;
        bool isCarried;
    };
    Text ReadText(const std::string& filePath, const std::string& fileName) const;
    engine::PictureRef ReadPicture(const std::string& name) const;
    engine::PictureRef TakePicture(const std::string& name, bool isKept, const std::string& bytes);

    ContentSource m_source;
    ContentFolder m_folder;
    engine::Ref<ContentDownloads> m_downloads;
    std::set<FileDownloadCheckPoint> m_ready;
    std::map<std::string, engine::PictureRef> _LoadedTexures;
    std::map<std::string, std::vector<PictureCallback>> m_waiting; // for a picture that is being fetched
};

} // namespace OzyX
