#pragma once
#include "ICompositeIcons.h"

namespace VASK_COMPOSITE_ICONS {

// The icon of a metal, which upgrades abilities.
class Elements : public ICompositeIcons {
public:
    engine::Ref<engine::Object> ribbonImg, outerRingCommon, outerRingOthers, classIcon, superStarOuterRing,
        superStarIcon;
    FIELDS(ribbonImg, outerRingCommon, outerRingOthers, classIcon, superStarOuterRing, superStarIcon)
    CompositeIconType GetIconType() const override { return CompositeIconType::Elements; }

protected:
    void Draw(const std::string& id, bool isSmall) override;
};

} // namespace VASK_COMPOSITE_ICONS
