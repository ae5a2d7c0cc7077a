#include "InfoBubble.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(InfoBubble)

void InfoBubble::ShowInfoBubble(const std::string& info) {
    GetObject().SetActive(true);
    InfoBubbleText->SetText(info);
}

void InfoBubble::OnClickInfoBubble() { GetObject().SetActive(false); }
