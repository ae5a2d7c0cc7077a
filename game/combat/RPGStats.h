#pragma once
// The record of one hit, filled on its way from the one who deals it to the one who takes it.
#include "CharacterClass.h"
#include "DamageType.h"
#include "engine/core/Life.h"

namespace Vask_Combat {
class Character;
}

struct RPGStats {
    engine::Ref<Vask_Combat::Character> dealerPlayer;
    bool isAnyPlayer = false; // one of the two is the player
    std::string dealerName;
    CHARACTER_CLASS dealerClass = CHARACTER_CLASS::none;
    Damage_Type damageType = Damage_Type::Punch;
    std::string abilityName;
    float basicDamageVal = 0;                            // before the roll for a critical hit
    float lastCriticalChance = 0, criticalHitChance = 0; // percent, before and after the roll
    bool isCriticalHit = false;
    float critDamage = 0, damageGivenByDealer = 0;
    float armourPenetration = 0;

    engine::Ref<Vask_Combat::Character> recieverPlayer;
    std::string recieverName;
    CHARACTER_CLASS recieverClass = CHARACTER_CLASS::none;
    float armour = 0, protectionByArmor = 0, rpsPercentage = 0;
    float finalHealthDamage = 0, finalArmorDamage = 0;
    float lastHealth = 0, lastArmor = 0, currentHealth = 0, currentArmor = 0;
    float involvedMoney = 0; // that changed hands
    bool knockDown = false, knockOut = false;
};
