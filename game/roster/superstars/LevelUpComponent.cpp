/*
 * Fills one row with a value before and after an upgrade. The first number is written at once and
 * the second is left to CountUp, with the same function formatting both so that they look alike.
 */
#include "LevelUpComponent.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/widgets/CountUp.h"

using namespace engine;

REGISTER_COMPONENT(LevelUpComponent)

void LevelUpComponent::setValue(const LevelUpRow& row, double delay) {
    // The unit is copied, so counting does not depend on the row any longer. The cast drops
    // fractions on the way: 12.7 with the unit "%" is shown as "12%".
    const auto write = [unit = row.unit](float value) { return Number(static_cast<int>(value), "#,##0") + unit; };
    m_name->SetTerm(row.name);
    // SetTerm has to come first, as the name's text in the player's language is then put into the
    // sentence about the limit.
    if (row.isLimit)
        m_name->SetText(LocalizationUtility::InsertValueInString(LocalizationUtility::GetTermValue("ABILITY_LIMIT"),
                                                                 m_name->m_text));
    m_current->SetText(write(static_cast<float>(row.before)));
    row.icon.ShowIn(*m_icon);
    const bool isRising = row.after != row.before; // an unchanged value shows no arrow
    m_arrow->SetActive(isRising);
    m_next->GetObject().SetActive(isRising);
    if (isRising) CountUp(*m_next, {static_cast<float>(row.before), static_cast<float>(row.after), write, delay});
}
