#pragma once
#include "ICompositeIcons.h"

namespace engine {
class Label;
}

namespace VASK_COMPOSITE_ICONS {

// The icon of a training kit, with the experience that it gives.
class TrainingCards : public ICompositeIcons {
public:
    engine::Ref<engine::Object> bgImg, cornerGO, cornerClassImg;
    engine::Ref<engine::Label> unitTxt;
    FIELDS(bgImg, cornerGO, cornerClassImg, unitTxt)
    CompositeIconType GetIconType() const override { return CompositeIconType::TrainingCard; }

protected:
    void Draw(const std::string& id, bool isSmall) override;
};

} // namespace VASK_COMPOSITE_ICONS
