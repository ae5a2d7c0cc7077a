#pragma once
// A note that pops up beside what it explains; a tap on it closes it. "Widgets/InfoBubble" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <string>

namespace engine {
class Label;
}

class InfoBubble : public engine::Component {
public:
    engine::Ref<engine::Label> InfoBubbleText;
    FIELDS(InfoBubbleText)
    HANDLERS(OnClickInfoBubble)
    void ShowInfoBubble(const std::string& info);
    void OnClickInfoBubble();
};
