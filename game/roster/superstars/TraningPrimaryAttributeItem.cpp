#include "TraningPrimaryAttributeItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(TraningPrimaryAttributeItem)

void TraningPrimaryAttributeItem::setValue(int current, std::optional<int> next) {
    currentPower_text->SetText(std::to_string(current));
    const bool isRising = next && *next != current;
    arrow->SetActive(isRising);
    nextPower_text->GetObject().SetActive(isRising);
    if (isRising) nextPower_text->SetText(std::to_string(*next));
}
