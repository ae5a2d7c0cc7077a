#pragma once
// One item that an upgrade takes: what the player holds of it, what is needed, and the way to more of it.
// "Prefabs/UpgradeItem" in a layout.
#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>
#include <string>

namespace engine {
class Label;
}

class AbilityInfoPopupItem : public engine::Component {
public:
    engine::Ref<engine::Object> iconImage, progressBarRolloverImage, checkImage, m_btnFind;
    engine::Ref<engine::Label> progressTextLeftPart, progressTextRightPart;
    engine::Colour m_sufficientColor, m_insufficientColor;
    FIELDS(iconImage, progressBarRolloverImage, checkImage, m_btnFind, progressTextLeftPart, progressTextRightPart,
           m_sufficientColor, m_insufficientColor)
    HANDLERS(FindBtnClicked)

    using Find = std::function<void(const std::string&)>; // takes the item's id
    // Whether there is enough of it.
    bool Init(const std::string& metalName, int requiredMetal, Find findBtnAction);
    void FindBtnClicked();

private:
    std::string m_metalName;
    Find m_findBtnAction;
};
