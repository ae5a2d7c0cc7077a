#pragma once
// Shows pictures from bundles.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>

namespace engine {
class Image;
}

// "neon/coast": the picture "coast" of the bundle "neon", or its template of that name inside the image's rectangle.
// Until it comes the image keeps what it shows. `isAwaited` tells whether it is still wanted then.
void ShowFromBundle(engine::Image& image, const std::string& path, const std::function<bool()>& isAwaited);

// For templates: <Image/><BundlePicture picture="neon/coast"/>
class BundlePicture : public engine::Component {
public:
    std::string m_picture; // or a whole address
    FIELDS(("picture", m_picture))

    void OnEnable() override;
};
