#pragma once
#include "ICompositeIcons.h"

namespace VASK_COMPOSITE_ICONS {

// The icon of an enhancer, which raises the quality.
class Enhancers : public ICompositeIcons {
public:
    engine::Ref<engine::Object> mainBgImg, superStarIconImg, commonIconImg, cornerGO, superstarBadgeGO,
        classSpecificImg;
    FIELDS(mainBgImg, superStarIconImg, commonIconImg, cornerGO, superstarBadgeGO, classSpecificImg)
    CompositeIconType GetIconType() const override { return CompositeIconType::Enhancer; }

protected:
    void Draw(const std::string& id, bool isSmall) override;
};

} // namespace VASK_COMPOSITE_ICONS
