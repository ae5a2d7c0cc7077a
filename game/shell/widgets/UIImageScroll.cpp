#include "UIImageScroll.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"

using namespace engine;

REGISTER_COMPONENT(UIImageScroll)

void UIImageScroll::OnFrame() {
    Vec2& offset = GetObject().Get<Image>()->m_offset;
    offset += Vec2(xSpeed, ySpeed) * 60.0f * GetWorld().m_frameSeconds;
    offset -= glm::floor(offset); // keeps the offset small, and so exact
}
