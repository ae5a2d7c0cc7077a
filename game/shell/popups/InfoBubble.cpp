#include "InfoBubble.h"

#include "PopupManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(InfoBubble)

void InfoBubble::ShowInfoBubble(const std::string& info) {
    GetObject().SetActive(true);
    InfoBubbleText->SetText(info);
}

void InfoBubble::OnClickInfoBubble() { GetObject().SetActive(false); }

void InfoBubble::ShowBeside(Object& thing, const std::string& info) {
    static Ref<InfoBubble> s_shared;
    Object& layer = PopupManager::Instance->GetObject(); // above all screens and popups
    if (!s_shared) s_shared = World::Get().Instantiate(FindTemplate("Widgets/InfoBubble"), &layer)->Get<InfoBubble>();
    s_shared->GetObject().SetActive(false); // so that it pops up again
    s_shared->GetObject().SetSiblingIndex(layer.GetChildCount());
    s_shared->ShowInfoBubble(info);
    s_shared->Place(thing);
}

// Above the thing, or below it where there is no room.
void InfoBubble::Place(Object& thing) {
    constexpr float Gap = 18;
    m_thing = &thing;
    m_shownIn = GetWorld().m_frame;
    ForceLayout(GetObject());
    Rect& rect = *GetObject().Get<Rect>();
    const Vec2 half = rect.GetSize() * 0.5f;
    const Box box = thing.Get<Rect>()->GetWorldBox();
    const float above = box.high.y + Gap + half.y;
    rect.SetWorldPosition({std::clamp(box.Centre().x, half.x + Gap, Canvas::Width() - half.x - Gap),
                           above + half.y < Canvas::Height() ? above : box.low.y - Gap - half.y});
}

void InfoBubble::OnFrame() {
    const bool isNew = GetWorld().m_frame <= m_shownIn;
    if (!isNew && (Input::Get().IsButtonPressed() || !m_thing || !m_thing->IsActive())) OnClickInfoBubble();
}
