/*
 * Tries out where an attacker holds a victim of a given size. StartOffsetting shows the entry of
 * the tested size, moves its rider to the stored offset and plays the reaction; MoveTo then shifts
 * that same rider at once. m_target remembers the entry and m_place the last place, so
 * SaveCurrentTargetPosition can copy the place back into the entry. SaveValuesToAbilityObj writes
 * the entries' offsets into the ability, so a place has to be saved to its entry first.
 */
#include "TestCombatOffsetting.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "game/combat/BaseAttack.h"
#include "game/combat/body/RiderRig.h"

#include <algorithm>

using namespace engine;
using Vask_Combat::TestCombatOffsetting;

REGISTER_COMPONENT(TestCombatOffsetting)

namespace Vask_Combat {

// Does not stop at a match, since each entry's object has to be switched on or off. A size that is
// not listed therefore hides them all and gives null.
TestCombatOffsetting::TestCharacters* TestCombatOffsetting::GetTargetCharacter(CharacterSize aSize) {
    if (testingCharacters.empty()) LogError("No Testing Characters Assigned");
    TestCharacters* found = nullptr;
    for (TestCharacters& entry : testingCharacters) {
        const bool isWanted = entry.characterSize == aSize;
        if (isWanted) found = &entry;
        if (entry.characterTransform) entry.characterTransform->SetActive(isWanted);
    }
    return found;
}

Object* TestCombatOffsetting::GetOppositeCharacterTransform(CharacterSize aSize) {
    const TestCharacters* found = GetTargetCharacter(aSize);
    return found ? found->characterTransform.Get() : nullptr;
}

int TestCombatOffsetting::GetOffsetIndex_Size(CharacterSize aSize) const {
    const auto found = std::ranges::find(testingCharacters, aSize, &TestCharacters::characterSize);
    return found == testingCharacters.end() ? -1 : static_cast<int>(found - testingCharacters.begin());
}

Vec3 TestCombatOffsetting::GetOffset(CharacterSize aSize) const {
    const int index = GetOffsetIndex_Size(aSize);
    return index < 0 ? Vec3(0) : testingCharacters[static_cast<std::size_t>(index)].offset;
}

// ---- Showing an offset.

void TestCombatOffsetting::StartOffsetting() {
    const TestCharacters* target = GetTargetCharacter(characterSize);
    if (!target || !target->character)
        return LogError("Can not find any opposite character of size: " + ToName(characterSize));
    // An index stays usable when the vector reallocates, as a pointer would not.
    m_target = static_cast<int>(target - testingCharacters.data());
    Place(target->offset, timeToReach);
    target->character->Play(reactionTriggerStr, m_holder);
}

// m_place keeps the offset as for a victim on the right; only the copy sent to the rider is
// mirrored. With m_side = -1, {1, 0, 0} is sent as {-1, 0, 0}, but {1, 0, 0} is what gets saved.
// m_target must be set.
void TestCombatOffsetting::Place(Vec3 place, float seconds) {
    m_place = place;
    testingCharacters[static_cast<std::size_t>(m_target)].character->MoveTo(m_holder, seconds, 0,
                                                                            place * Vec3(m_side, 1, 1));
}

void TestCombatOffsetting::MoveTo(Vec3 place) {
    if (m_target >= 0) Place(place, 0);
}

void TestCombatOffsetting::MoveTargetToRealPosition() {
    if (m_target < 0) return;
    RiderRig& rider = *testingCharacters[static_cast<std::size_t>(m_target)].character;
    rider.MoveTo(nullptr, 0);
    rider.Rest();
}

// ---- Saving it.

void TestCombatOffsetting::SaveCurrentTargetPosition() {
    if (m_target < 0) return LogError("Play Ability Once to get the Target Character");
    testingCharacters[static_cast<std::size_t>(m_target)].offset = m_place;
}

// Copies offsets only, matched by size; a size that the list lacks is skipped. The backward search
// hits the last entry of a size, the one GetTargetCharacter returns.
void TestCombatOffsetting::SaveData(const std::vector<TestCharacters>& aValues) {
    for (const TestCharacters& value : aValues)
        for (auto entry = testingCharacters.rbegin(); entry != testingCharacters.rend(); ++entry)
            if (entry->characterSize == value.characterSize) {
                entry->offset = value.offset;
                break;
            }
}

// Medium riders have no offset: moves are made for their size.
bool TestCombatOffsetting::SaveValuesToAbilityObj() {
    using enum CharacterSize;
    if (!abilityObj) return LogError("Please Assign Ability Object."), false;
    if (!SizeAvailable(Large) || !SizeAvailable(Small)) return LogError("Need Small and Large Offset Atleast."), false;
    // ExtraLarge falls back on Large: with Large at {1.2, 0, 0} and no ExtraLarge entry, both get
    // {1.2, 0, 0}.
    abilityObj->offsetValues = {{ExtraLarge, GetOffset(SizeAvailable(ExtraLarge) ? ExtraLarge : Large)},
                                {Large, GetOffset(Large)},
                                {Small, GetOffset(Small)}};
    return true;
}

} // namespace Vask_Combat
