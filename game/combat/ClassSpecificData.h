#pragma once
// What the riders of one combat class gain from fighting. Hype is counted in the units that abilities need.
#include "CharacterClass.h"
#include "engine/core/Fields.h"

struct ClassSpecificData {
    CHARACTER_CLASS characterClass = CHARACTER_CLASS::eSTRIKER;
    float kickCoolDownSpeed = 1; // seconds
    float hypeGainPunch = 5, hypeGainKick = 10, hypeGainReversal = 50, hypeGainProjectileAttacks = 10;
    float hypeGainDamageTakenByPunch = 3, hypeGainDamageTakenByKick = 5, hypeGainDamageTakenByAbility = 30;
    float hypeGainPerSecond = 1;
    FIELDS(characterClass, kickCoolDownSpeed, hypeGainPunch, hypeGainKick, hypeGainReversal, hypeGainProjectileAttacks,
           hypeGainDamageTakenByPunch, hypeGainDamageTakenByKick, hypeGainDamageTakenByAbility, hypeGainPerSecond)
};

struct ClassSpecificStaticData {
    ClassSpecificData strikerData{CHARACTER_CLASS::eSTRIKER}, giantData{CHARACTER_CLASS::eGIANT},
        technicianData{CHARACTER_CLASS::eTECHNICIAN}, powerhouseData{CHARACTER_CLASS::ePOWERHOUSE},
        highFlyerData{CHARACTER_CLASS::eHighFlyer};
    static const ClassSpecificStaticData& Get();                                 // assets/fights/classes.json
    const ClassSpecificData* GetClassData(CHARACTER_CLASS characterClass) const; // none for an unknown one
    FIELDS(strikerData, giantData, technicianData, powerhouseData, highFlyerData)
};
