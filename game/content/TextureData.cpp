#include "TextureData.h"

#include "engine/core/Log.h"
#include "engine/storage/GameFile.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

// Each file is read once, a missing one too.
PictureRef LoadPicture(const std::string& path) {
    static std::map<std::string, PictureRef> s_pictures;
    const auto [entry, isNew] = s_pictures.try_emplace(path);
    if (isNew) entry->second = DecodePicture(ReadFile(GameFolder() + "assets/" + path + ".png"));
    return entry->second;
}

} // namespace

TextureData TextureData::Load(const std::string& path) {
    std::string fault;
    if (auto read = TryGameFile<TextureData>("assets/" + path + ".json", fault)) return *read;
    LogError(fault);
    return {};
}

const TextureData::ImageInfo* TextureData::Find(std::string_view id) const {
    const auto found = std::ranges::find(AllImages, id, &ImageInfo::productName);
    return found == AllImages.end() ? nullptr : &*found;
}

bool TextureData::IsComposite(std::string_view id) const {
    const ImageInfo* entry = Find(id);
    return entry && entry->isComposite;
}

std::string TextureData::GetAssetPath(std::string_view id, bool isSmall) const {
    const ImageInfo* entry = Find(id);
    return entry ? folderPath + (isSmall ? entry->fileSmall : entry->fileBig) : std::string();
}

ItemPicture TextureData::GetSprite(std::string_view id, bool isSmall) const {
    const ImageInfo* entry = Find(id);
    if (!entry) return {};
    if (entry->sprite) return *entry->sprite;
    const std::string& file = isSmall ? entry->fileSmall : entry->fileBig;
    return {.picture = file.empty() ? nullptr : LoadPicture(folderPath + file)};
}
