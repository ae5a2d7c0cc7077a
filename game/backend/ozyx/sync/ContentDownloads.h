#pragma once
// The base of both download managers: compares the server's index with this machine's, and fetches newer files, one
// checkpoint's after the other.
#include "ContentFolder.h"
#include "FileDownloadCheckPoint.h"
#include "engine/core/Component.h"

#include <deque>
#include <map>

namespace OzyX {

class ContentFiles;

class ContentDownloads : public engine::Component {
public:
    static constexpr std::size_t MostBytes = 16 << 20; // of a file

    int maxDownloadQ = 1; // requests side by side
    FIELDS(maxDownloadQ)

    void StartSyncFiles(ContentFiles& files);
    void StartRequireFilesDownload(FileDownloadCheckPoint checkPoint);
    const std::string& GetStatus() const { return mStatus; }
    const FileData* FindOnServer(std::string_view name) const; // none until its index is in

    using delAssetDownloadCallback = std::function<void(const std::string& bytes, const std::string& errorMessage)>;
    void _DownloadOnDemand(const std::string& aURL, delAssetDownloadCallback aOnFinished);
    static std::string Md5Sum(const std::string& path); // "" for a missing file

    void OnQuit() override; // cancels all downloads: the next start can fetch them

protected:
    using FileNames = std::vector<std::string>;
    virtual void FillFileNameHolderList() = 0;
    virtual bool CheckVersion() { return true; } // whether this game is new enough for the server's files

    std::map<FileDownloadCheckPoint, FileNames> FileNameHolderDic;

private:
    struct Batch {
        FileDownloadCheckPoint checkPoint;
        std::vector<PlacedFile> toDownload;
        std::size_t count = 0, filesDownloaded = 0;
        std::vector<PlacedFile> arrived{};
    };

    void Get(const std::string& url, double seconds, std::size_t mostBytes, delAssetDownloadCallback onFinished);
    void FetchIndex();
    void _mStartSync(const std::string& json);
    void SetFiles();
    void AddInDownloadList(const FileData& file);
    void StartDownload();
    void DownloadNext();
    void Take(const PlacedFile& file, const std::string& bytes, const std::string& error);
    void UpdateProgress();

    engine::Ref<ContentFiles> m_files;
    std::vector<FileData> m_remote; // the server's index
    std::map<FileDownloadCheckPoint, std::vector<PlacedFile>> m_newer;
    std::deque<Batch> m_batches; // the first one runs
    std::vector<std::uint64_t> m_requests;
    std::string mStatus;
};

} // namespace OzyX
