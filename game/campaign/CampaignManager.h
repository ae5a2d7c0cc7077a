#pragma once
// The campaigns that there are, and the chapter files on the device.
#include "game/campaign/CampaignData.h"
#include "game/campaign/ChaptersVersionJson.h"

#include <functional>

class CampaignManager {
public:
    static CampaignManager& Instance();

    std::vector<CampaignData> m_campaignList;

    // Downloads a chapter into the chapter folder. The callback comes in every case.
    void FetchChapterFile(std::shared_ptr<ApiResponse::ChapterVersionInfo> fileInfo,
                          std::function<void()> callback = {});
    std::shared_ptr<CampaignChapterData>
    LoadChapterData(const std::string& chapterId) const; // none when it is not there
    std::vector<std::string> RetriveFileNames() const;
    static std::string DIR_PATH(); // the chapter folder; ends with '/'
};
