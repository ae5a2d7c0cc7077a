#include "OffsetPanel.h"

#include "TestCombatOffsetting.h"
#include "engine/core/TemplateFile.h"
#include "game/combat/BaseAttack.h"
#include "game/combat/abilities/OffsetFile.h"
#include "game/combat/body/FightMoves.h"

using namespace engine;
using Vask_Combat::CharacterSize;
using Vask_Combat::TestCombatOffsetting;

REGISTER_COMPONENT(OffsetPanel)

void OffsetPanel::OnCreate() {
    constexpr float Most = 0.6f; // metres
    constexpr const char* names[] = {"To his bike", "Up", "Forward"};
    for (std::size_t i = 0; i < m_rows.size(); ++i) {
        m_rows[i]->InitialiseMinMaxValue(-Most, Most, {1, 1, 1, 1}, false);
        m_rows[i]->InitialiseNameAndValues(names[i]);
        m_rows[i]->m_onChange.Add(this, &OffsetPanel::Take);
    }
}

void OffsetPanel::Show(TestCombatOffsetting& rig, const std::string& superstar, const FightMove& move) {
    m_rig = &rig;
    m_superstar = superstar;
    for (TestCombatOffsetting::TestCharacters& entry : rig.testingCharacters)
        entry.offset = FindOffset(rig.abilityObj->offsetValues, entry.characterSize).offset;
    const Vec3 offset = rig.GetOffset(rig.characterSize);
    for (std::size_t i = 0; i < m_rows.size(); ++i) m_rows[i]->UpdateActualValue(offset[static_cast<int>(i)]);
    const bool isHeld = move.takesHold || (!move.trips.empty() &&
                                           rig.abilityObj->abilityType != Vask_Combat::AbilityBasicTypes::Long_Range);
    const bool isMedium = rig.characterSize == CharacterSize::Medium;
    m_controls->m_isInteractable = isHeld && !isMedium;
    m_controls->m_alpha = m_controls->m_isInteractable ? 1 : 0.35f;
    m_title->SetText("Where a rider of size " + ToName(rig.characterSize) + " is held");
    Say(!isHeld    ? "This move holds nobody."
        : isMedium ? "Moves are written for this size: change their poses instead."
                   : "Metres, hips from hips. Do the move again to see it.");
}

void OffsetPanel::Say(const std::string& note) const { m_note->SetText(note); }

void OffsetPanel::Take() {
    if (!m_rig) return;
    Vec3 offset(m_rows[0]->m_actualValue, m_rows[1]->m_actualValue, m_rows[2]->m_actualValue);
    offset = glm::round(offset * 100.0f) / 100.0f; // what the rows show
    m_rig->SaveData({{.characterSize = m_rig->characterSize, .offset = offset}});
    m_rig->MoveTo(offset);
    if (m_rig->SaveValuesToAbilityObj()) Say("Tried, not saved yet.");
}

void OffsetPanel::Centre() {
    for (const auto& row : m_rows) row->UpdateActualValue(0);
    Take();
}

void OffsetPanel::Save() {
    if (!m_rig) return;
    const Vask_Combat::BaseAttack& ability = *m_rig->abilityObj;
    const bool isSaved = Vask_Combat::OffsetFile::Get().Save(m_superstar, ability.abilityID, ability.offsetValues);
    Say(isSaved ? "Saved. The game holds him there from now on." : "assets/fights/offsets.json cannot be written.");
}
