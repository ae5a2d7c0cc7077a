#pragma once
// Finds the offsets at which a move holds riders of each size: shows a rider at the tested offset and writes the result
// into the ability. In a race only the move itself shows it.
#include "engine/core/Component.h"
#include "game/combat/abilities/OffsetAccordingToSize.h"

#include <string>

class RiderRig;

namespace Vask_Combat {

class BaseAttack;

class TestCombatOffsetting : public engine::Component {
public:
    struct TestCharacters {
        CharacterSize characterSize = CharacterSize::Medium;
        engine::Vec3 offset{1, 0, 0};
        engine::Ref<engine::Object> characterTransform{}; // hidden while another size is shown
        engine::Ref<RiderRig> character{};
    };
    CharacterSize characterSize = CharacterSize::Medium; // of the victim
    std::vector<TestCharacters> testingCharacters;
    engine::Ref<RiderRig> m_holder; // the attacker
    float m_side = 1;               // where the victim is: 1 = on the right
    float timeToReach = 0.3f;       // seconds
    std::string reactionTriggerStr; // the victim's reaction, a move
    engine::Ref<BaseAttack> abilityObj;

    TestCharacters* GetTargetCharacter(CharacterSize aSize); // the last one of that size; hides all others
    engine::Object* GetOppositeCharacterTransform(CharacterSize aSize);
    int GetOffsetIndex_Size(CharacterSize aSize) const; // of the first one; -1 without one
    engine::Vec3 GetOffset(CharacterSize aSize) const;
    bool SizeAvailable(CharacterSize aSize) const { return GetOffsetIndex_Size(aSize) >= 0; }

    void StartOffsetting();
    void MoveTo(engine::Vec3 place); // moves the last target at once
    void MoveTargetToRealPosition(); // back onto its own bike
    void SaveCurrentTargetPosition();
    void SaveData(const std::vector<TestCharacters>& aValues);
    bool SaveValuesToAbilityObj(); // false, with a line in the log, if something is missing

private:
    void Place(engine::Vec3 place, float seconds);
    int m_target = -1; // used last
    engine::Vec3 m_place{0};
};

} // namespace Vask_Combat
