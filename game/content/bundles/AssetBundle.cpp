#include "AssetBundle.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"

using namespace engine;

namespace {

std::map<std::string, std::weak_ptr<AssetBundle>>& All() {
    static std::map<std::string, std::weak_ptr<AssetBundle>> bundles;
    return bundles;
}

} // namespace

std::shared_ptr<AssetBundle> AssetBundle::FindLoaded(const std::string& name) {
    const auto found = All().find(name);
    return found == All().end() ? nullptr : found->second.lock();
}

std::shared_ptr<AssetBundle> AssetBundle::Load(const std::string& name, const std::string& file) {
    try {
        const auto bundle = std::make_shared<AssetBundle>(name, file);
        All()[name] = bundle;
        return bundle;
    } catch (const std::exception& error) {
        LogWarning(file + " cannot be opened: " + error.what());
        return nullptr;
    }
}

PictureRef AssetBundle::LoadPicture(const std::string& name) {
    const auto [entry, isNew] = m_pictures.try_emplace(name);
    for (const char* ending : {".png", ".jpg"})
        if (isNew && !entry->second) entry->second = DecodePicture(m_package.Read(name + ending).value_or(""));
    return entry->second;
}

Template AssetBundle::LoadTemplate(const std::string& name) {
    const auto [entry, isNew] = m_templates.try_emplace(name);
    const auto text = isNew ? m_package.Read(name + ".xml") : std::nullopt;
    if (!text) return entry->second;
    try {
        entry->second = std::make_shared<const Part>(ReadTemplate(*text, m_name + "/" + name));
    } catch (const std::exception& error) {
        LogError(error.what());
    }
    return entry->second;
}

SpriteAtlas AssetBundle::LoadAtlas(const std::string& name) {
    SpriteAtlas atlas;
    for (const auto& [path, entry] : m_package.GetEntries())
        if (path.starts_with(name + "/") && path.ends_with(".png"))
            atlas[path.substr(name.size() + 1, path.size() - name.size() - 5)] =
                LoadPicture(path.substr(0, path.size() - 4));
    return atlas;
}
