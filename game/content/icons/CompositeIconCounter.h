#pragma once
// On the place of a picture: the icon of each family that was made for it, kept for its next item.
#include "ICompositeIcons.h"

#include <array>

namespace VASK_COMPOSITE_ICONS {

class CompositeIconCounter : public engine::Component {
public:
    std::array<engine::Ref<engine::Object>, 4> m_icons; // by CompositeIconType
    void DisableAllIcons();
};

} // namespace VASK_COMPOSITE_ICONS
