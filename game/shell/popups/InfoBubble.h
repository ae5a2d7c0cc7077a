#pragma once
// A note that pops up beside what it explains; the next touch closes it. "Widgets/InfoBubble" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <cstdint>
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

    static void ShowBeside(engine::Object& thing, const std::string& info); // one for all screens

    void OnFrame() override;

private:
    void Place(engine::Object& thing);

    engine::Ref<engine::Object> m_thing; // that it stands beside
    std::uint64_t m_shownIn = 0;         // frame: a quick tap is still on its way
};
