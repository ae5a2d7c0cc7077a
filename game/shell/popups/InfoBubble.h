#pragma once
// A note that pops up beside the object it explains; the next touch closes it. Its layout is "Widgets/InfoBubble".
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

    engine::Ref<engine::Object> m_thing; // the object that it explains
    std::uint64_t m_shownIn = 0;         // frame: the tap that opened it must not close it
};
