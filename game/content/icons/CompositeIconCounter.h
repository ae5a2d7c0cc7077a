#pragma once
// Keeps an object's composite icons, one of each type, to reuse them for its next item.
#include "ICompositeIcons.h"

#include <array>

namespace VASK_COMPOSITE_ICONS {

class CompositeIconCounter : public engine::Component {
public:
    std::array<engine::Ref<engine::Object>, 4> m_icons; // by CompositeIconType
    void DisableAllIcons();
};

} // namespace VASK_COMPOSITE_ICONS
