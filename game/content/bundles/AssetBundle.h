#pragma once
// A bundle that is open: pictures, sets of pictures and templates by name, without the ending of their files.
#include "engine/core/Template.h"
#include "engine/graphics/Picture.h"
#include "engine/storage/Package.h"

#include <map>

struct BundleInfo;

using SpriteAtlas = std::map<std::string, engine::PictureRef>; // the pictures of a folder

class AssetBundle {
public:
    // The open bundle of that name, if somebody still holds it; else null.
    static std::shared_ptr<AssetBundle> FindLoaded(const std::string& name);
    // Null, and logged, when the file is no package.
    static std::shared_ptr<AssetBundle> Load(const std::string& name, const std::string& file);

    AssetBundle(std::string name, const std::string& file) : m_name(std::move(name)), m_package(file) {}
    const std::string& GetName() const { return m_name; }
    // Each is read once. Null for what is missing or cannot be read.
    engine::PictureRef LoadPicture(const std::string& name); // .png, .jpg
    engine::Template LoadTemplate(const std::string& name);  // .xml
    SpriteAtlas LoadAtlas(const std::string& name);          // a folder of .png

private:
    std::string m_name;
    engine::Package m_package;
    std::map<std::string, engine::PictureRef> m_pictures;
    std::map<std::string, engine::Template> m_templates;
};

// What became of a download, or of opening a shipped one.
struct BundleResult {
    bool isSuccess = false;
    std::string message;
    std::shared_ptr<BundleInfo> bundleInfo;
    std::shared_ptr<AssetBundle> assetBundle;
};
