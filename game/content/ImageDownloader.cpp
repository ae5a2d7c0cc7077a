#include "ImageDownloader.h"

#include "bundles/BundlePicture.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/interface/Elements.h"
#include "engine/network/Http.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/sync/FileManager.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* DateForm = "MM/dd/yyyy HH:mm:ss";

struct ImageUsage {
    std::string m_imageId, m_usedDate;
    FIELDS(m_imageId, m_usedDate)
};

struct ImageUsageWrapper {
    std::vector<ImageUsage> m_list;
    FIELDS(m_list)
};

std::string UsagePath() { return DataFolder() + "ImageCache/UsageData.txt"; }

// The id comes from outside. If it is no file name, the picture is kept in memory only.
std::string FileOf(const std::string& id) { return IsPlainName(id) ? DataFolder() + "ImageCache/" + id + ".png" : ""; }

PictureRef LoadTexture(const std::string& id) {
    const std::string file = FileOf(id);
    return file.empty() ? nullptr : DecodePicture(ReadFile(file));
}

void SaveTexture(const std::string& id, const Picture& picture) {
    const std::string file = FileOf(id);
    if (!file.empty() && !WriteFile(file, EncodePng(picture)))
        LogWarning("Image Saving Exception: " + file + " cannot be written");
}

} // namespace

void ImageDownloader::Init() {
    const std::string text = ReadFile(UsagePath());
    std::string fault;
    const auto usage = FromJson<ImageUsageWrapper>(text, &fault);
    if (!usage && !text.empty()) LogError("Exception in LoadUsageData(): " + fault);
    if (!usage) return;
    for (const ImageUsage& entry : usage->m_list)
        if (const auto date = DateTime::Parse(entry.m_usedDate)) m_usageData[entry.m_imageId] = *date;
}

void ImageDownloader::GetImage(const std::string& a_imageId, const std::string& a_imageUrl, Done a_onDoneCallBack) {
    PictureRef& held = m_imageCollection[a_imageId];
    if (!held) held = LoadTexture(a_imageId);
    if (held) {
        m_usageData[a_imageId] = DateTime::LocalNow();
        return a_onDoneCallBack(held);
    }
    if (a_imageUrl.empty() || !OzyX::NetworkVerifier::IsInternetAvailable())
        return LogWarning("Image could not be fetched");
    auto& waiting = m_waiting[a_imageId];
    waiting.push_back(std::move(a_onDoneCallBack));
    if (waiting.size() > 1) return;
    Http::Get().Send({.address = a_imageUrl}, IfAlive(this, [this, a_imageId](const HttpReply& reply) {
                         const bool isIn = reply.status / 100 == 2;
                         Take(a_imageId, isIn ? DecodePicture(reply.body) : nullptr);
                     }));
}

void ImageDownloader::ShowIn(Image& image, const std::string& a_imageUrl) {
    std::erase_if(m_awaited, [&](const auto& each) { return !each.first || each.first == &image; });
    if (a_imageUrl.empty()) return;
    m_awaited.emplace_back(&image, a_imageUrl);
    const auto isAwaited = [this, &image, a_imageUrl] { return IsAwaited(image, a_imageUrl); };
    const Done show = IfAlive(&image, [&image, isAwaited](const PictureRef& picture) {
        if (isAwaited()) image.m_picture = picture;
    });
    const bool isAddress = a_imageUrl.find("://") != a_imageUrl.npos;
    if (!isAddress && a_imageUrl.find('/') != a_imageUrl.npos) return ShowFromBundle(image, a_imageUrl, isAwaited);
    if (isAddress) return GetImage(Fingerprint(a_imageUrl), a_imageUrl, show);
    if (OzyX::FileManager* files = OzyX::FileManager::Instance)
        files->DownloadImageAsset(a_imageUrl, true, [files, a_imageUrl, show](const PictureRef& picture) {
            if (files->HasLoaded(a_imageUrl)) show(picture); // "nofile.png" would hide a letter's words
        });
}

bool ImageDownloader::IsAwaited(const Image& image, const std::string& a_imageUrl) const {
    return std::ranges::any_of(m_awaited,
                               [&](const auto& each) { return each.first == &image && each.second == a_imageUrl; });
}

void ImageDownloader::Take(const std::string& id, const PictureRef& picture) {
    const auto waiting = std::move(m_waiting[id]);
    m_waiting.erase(id);
    if (!picture) return LogWarning("Image could not be fetched");
    SaveTexture(id, *picture);
    m_imageCollection[id] = picture;
    m_usageData[id] = DateTime::LocalNow();
    for (const Done& done : waiting) done(picture);
}

void ImageDownloader::DeleteCachedImages(double a_hours) {
    const DateTime oldest = DateTime::LocalNow() - TimeSpan::FromSeconds(a_hours * 3600);
    std::erase_if(m_usageData, [oldest](const auto& entry) {
        if (entry.second >= oldest) return false;
        if (const std::string file = FileOf(entry.first); !file.empty()) DeleteFile(file);
        return true;
    });
}

void ImageDownloader::SaveUsageData() const {
    ImageUsageWrapper usage;
    for (const auto& [id, date] : m_usageData) usage.m_list.push_back({id, date.ToText(DateForm)});
    if (!WriteFile(UsagePath(), ToJson(usage)))
        LogError("Exception in SaveUsageData(): " + UsagePath() + " cannot be written");
}
