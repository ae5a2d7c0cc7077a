/*
 * Shows a figure, with an arrow to its next value when that differs.
 */
#include "TraningPrimaryAttributeItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(TraningPrimaryAttributeItem)

void TraningPrimaryAttributeItem::setValue(int current, std::optional<int> next) {
    currentPower_text->SetText(engine::Number(current, "#,##0"));
    // A lower value counts as well; 1200 with 1200, or with no next value, hides the arrow.
    const bool isRising = next && *next != current;
    arrow->SetActive(isRising);
    nextPower_text->GetObject().SetActive(isRising);
    if (isRising) nextPower_text->SetText(engine::Number(*next, "#,##0"));
}
