/*
 * Runs a bundle download in two steps: Init fetches the manifest under rootURI, and DownloadDummy,
 * once that has arrived, requests two bundles and logs their messages.
 */
#include "BundleDemo.h"

#include "AssetBundleUtilitySimple.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"

namespace ABUtility {

[[maybe_unused]] static const bool s_isRegistered = engine::RegisterComponent<Demo>("BundleDemo");

void Demo::Init() { AssetBundleUtilitySimple::instance()->Init(rootURI, "AssetBundleManifest.txt"); }

void Demo::DownloadDummy() {
    // The returned callbacks run later and keep just the pointer, so number must outlive them, as
    // string literals do.
    const auto log = [](const char* number) {
        return [number](const BundleResult& result) {
            engine::LogInfo(std::string(number) + ". message: " + result.message);
        };
    };
    AssetBundleUtilitySimple::instance()->DownloadAssetBundle(rootURI, "themes/indian", false, log("1"));
    AssetBundleUtilitySimple::instance()->DownloadAssetBundle(rootURI, "themes/fastfood", false, log("2"));
}

} // namespace ABUtility
