#pragma once
// Dormant: shows how AssetBundleUtilitySimple is called.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace ABUtility {

class Demo : public engine::Component {
public:
    std::string rootURI; // a folder of bundles: ".../staging/demo/AssetBundles/Android"
    FIELDS(rootURI)
    HANDLERS(Init, DownloadDummy)

    void Init();
    void DownloadDummy();
};

} // namespace ABUtility
