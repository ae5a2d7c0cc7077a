#pragma once
// One item that an upgrade needs: how many the player has, how many are needed, and a button to find more. Its layout
// is "Prefabs/UpgradeItem".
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
    // True if the player has enough.
    bool Init(const std::string& metalName, int requiredMetal, Find findBtnAction);
    void FindBtnClicked();

private:
    std::string m_metalName;
    Find m_findBtnAction;
};
