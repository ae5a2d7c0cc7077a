#pragma once
// How the superstars' abilities run (assets/fights/abilities.json). The moves themselves are in specials.json.
#include "AbilitySoundProfile.h"
#include "engine/core/Table.h"
#include "game/combat/BaseAttack.h"

namespace Vask_Combat {

struct AbilityRecord {
    AbilityBasicTypes kind = AbilityBasicTypes::Melee;
    std::string move{};              // hits the target and throws it off
    std::string waits{};             // mid-range: plays until the target is near
    std::string counter = "counter"; // the target's move to counter it
    std::string sounds = "grapple";  // name of the sound profile
    float cancelTime = 5;            // mid-range: seconds that it waits at most
    float minWaitForAction = 0;      // mid-range: least and most seconds near the target before the move
    float maxWaitForAction = 0.25f;
    float normalizedWaitForAction = 0.5f; // 0 to 1 between these two
    FIELDS(kind, move, waits, counter, sounds, cancelTime, minWaitForAction, maxWaitForAction, normalizedWaitForAction)
};

struct AbilityFile {
    engine::Table<AbilitySoundProfile> sounds;
    engine::Table<engine::Table<AbilityRecord>> abilities; // by superstar and ability
    FIELDS(sounds, abilities)
    static const AbilityFile& Get();
    const AbilityRecord* Find(const std::string& superstar, const std::string& ability) const;
};

} // namespace Vask_Combat
