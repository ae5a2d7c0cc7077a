#include "ChaptersVersionJson.h"

#include "engine/text/Text.h"
#include "game/campaign/CampaignManager.h"

#include <algorithm>

namespace ApiResponse {

void ChaptersVersionJson::MapNewChapters() {
    std::vector<std::string> files = CampaignManager::Instance().RetriveFileNames();
    for (std::string& name : files) name = engine::Lower(name);
    for (const auto& entry : m_data.m_chapters) {
        if (!entry) continue;
        const auto known = std::ranges::find(m_localChapters, entry->m_chapterId,
                                             [](const auto& local) { return local->m_chapterId; });
        if (known == m_localChapters.end()) {
            entry->m_toBeDownloaded = true;
            m_localChapters.push_back(entry);
            continue;
        }
        ChapterVersionInfo& local = **known;
        const bool hasFile = std::ranges::count(files, engine::Lower(entry->m_fileName)) > 0;
        if (hasFile && local.m_version == entry->m_version && !entry->m_forceDownload && !m_forceDownloadAllFiles)
            continue;
        local.m_toBeDownloaded = true;
        if (!hasFile) continue;
        local.m_version = entry->m_version;
        local.m_fileName = entry->m_fileName;
    }
}

void ChaptersVersionJson::DownloadUpdatedChapters() {
    for (const auto& chapter : m_localChapters)
        if (chapter->m_toBeDownloaded || chapter->m_forceDownload)
            CampaignManager::Instance().FetchChapterFile(chapter);
}

} // namespace ApiResponse
