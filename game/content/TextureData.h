#pragma once
// One picture catalogue: a file of assets/Images/TextureData.
#include "ItemPicture.h"

#include <optional>
#include <string_view>
#include <vector>

class TextureData {
public:
    struct ImageInfo {
        std::string productName;           // what it is found by
        bool isComposite = false;          // put together from parts instead
        std::string fileBig, fileSmall;    // pictures below the catalogue's folder
        std::optional<ItemPicture> sprite; // drawn by the theme, sharp at every size
        FIELDS(productName, isComposite, fileBig, fileSmall, sprite)
    };
    std::string folderPath;
    std::vector<ImageInfo> AllImages;
    FIELDS(folderPath, AllImages)

    static TextureData Load(const std::string& path); // below assets; an unreadable one is empty and reported
    const ImageInfo* Find(std::string_view id) const;
    bool IsComposite(std::string_view id) const;
    ItemPicture GetSprite(std::string_view id, bool isSmall = false) const; // never the other size instead
    std::string GetAssetPath(std::string_view id, bool isSmall = false) const;
};
