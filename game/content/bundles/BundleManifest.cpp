/*
 * Reads, compares and saves lists of bundles as JSON. The lists hold shared entries, so a change
 * to one that Find returns shows in every list that holds it. Finished downloads go through Update
 * into the player's list, which WriteLocal then saves.
 */
#include "BundleManifest.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <algorithm>

std::string BundleInfo::ToText() const {
    return "{\nname: " + name + "\nversion: " + std::to_string(version) + "\nmeta: " + meta + "\n}";
}

std::optional<BundleList> BundleManifest::Read(const std::string& text, std::string& fault) {
    auto manifest = engine::FromJson<BundleManifest>(text, &fault);
    if (!manifest) return {};
    // Null entries go too, because Find and FindNewer read the name without a check.
    std::erase_if(manifest->bundles, [](const BundleInfoRef& entry) {
        const bool isUsable = entry && engine::IsPlainPath(entry->name);
        if (!isUsable) engine::LogWarning("A bundle's name is no path: " + (entry ? entry->name : "none"));
        return !isUsable;
    });
    return std::move(manifest->bundles);
}

BundleInfoRef BundleManifest::Find(const BundleList& list, const std::string& name) {
    const auto found = std::ranges::find(list, name, [](const auto& entry) -> const auto& { return entry->name; });
    return found == list.end() ? nullptr : *found;
}

BundleList BundleManifest::FindNewer(const BundleList& online, const BundleList& local) {
    BundleList newer;
    std::ranges::copy_if(online, std::back_inserter(newer), [&local](const BundleInfoRef& entry) {
        const BundleInfoRef held = Find(local, entry->name);
        // Equal versions are not newer: held 2 and online 3 is taken, held 3 and online 3 is not.
        return !held || held->version < entry->version;
    });
    return newer;
}

bool BundleManifest::Update(BundleList& local, const BundleList& downloaded) {
    bool isWorthWriting = false;
    for (const BundleInfoRef& entry : downloaded) {
        const BundleInfoRef held = Find(local, entry->name);
        // A copy, since the downloaded entry may belong to the online list too, and raising the
        // local version later must not change it there.
        if (!held) local.push_back(std::make_shared<BundleInfo>(*entry));
        else held->version = std::max(held->version, entry->version);
        // held has the higher version by now: held 3 with entry 2 stays 3 and needs no write, held
        // 2 with entry 3 becomes 3 and does.
        isWorthWriting |= !held || entry->version >= held->version;
    }
    return isWorthWriting;
}

BundleList BundleManifest::ReadLocal(const std::string& name) {
    const std::string text = engine::ReadFile(engine::DataFolder() + name);
    // A player without a manifest gets an empty list and no warning, so every online bundle counts
    // as newer.
    if (text.empty()) return {};
    std::string fault;
    auto list = Read(text, fault);
    if (!list) engine::LogWarning(name + " cannot be read: " + fault); // all bundles are asked for again
    return std::move(list).value_or(BundleList{});
}

void BundleManifest::WriteLocal(const std::string& name, const BundleList& list) {
    if (!engine::WriteFile(engine::DataFolder() + name, engine::ToJson(BundleManifest{list})))
        engine::LogWarning(name + " cannot be written");
}

const char* BundleManifest::GetCurrentPlatform() {
#ifdef __IPHONE_OS_VERSION_MIN_REQUIRED
    return "iOS";
#else
    return "Android";
#endif
}

std::string BundleManifest::ShippedFolder() {
    return engine::GameFolder() + "assets/AssetBundles/" + GetCurrentPlatform() + "/";
}
