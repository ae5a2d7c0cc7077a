/*
 * Holds the labels of a panel with two groups of lines, one for a bike and one for a hit. The two
 * public methods read the data they are given and write it into UIStats, whose labels MakeLines
 * creates under m_bikeLines and m_hitLines. Both parents must therefore be set before the first of
 * those calls.
 */
#pragma once
// The stats of the player's bike, and of the last hit that the player dealt or took.
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class Vehicle;
struct RPGStats;

class RPGTestScript : public engine::Component {
public:
    struct RPGUIProperties {
        using Text = engine::Ref<engine::Label>;
        Text initialHealthTxt, initialArmorTxt, initialArmorPenetrationTxt, initialDamageTxt, initialCriticalChanceTxt,
            criticalMultiplierTxt, criticalIncreasePercentTxt, punchDefaultVal, kickDefaultVal;
        Text dealerNameTxt, dealerClassTxt, damageTypeTxt, simpleDamageTxt, lastCritChanceTxt, isCriticalTxt,
            critDamageTxt, criticalHitChanceTxt, damageGivenByDealer, armourPenetrationTxt, recieverNameTxt,
            recieverClassTxt, armourTxt, armourProtectionTxt, rpsPercentageTxt, finalHealthDamageTxt,
            finalArmorDamageTxt, lastHealthTxt, healthTxt, lastArmorTxt, armorTxt, moneyInvolvedTxt, isKnockDownTxt,
            isKnockOutTxt;
        // Maker depends on this order: it puts the first nine, up to kickDefaultVal, under
        // m_bikeLines and the rest under m_hitLines. A label that is declared above but not listed
        // here is never created.
        FIELDS(initialHealthTxt, initialArmorTxt, initialArmorPenetrationTxt, initialDamageTxt,
               initialCriticalChanceTxt, criticalMultiplierTxt, criticalIncreasePercentTxt, punchDefaultVal,
               kickDefaultVal, dealerNameTxt, dealerClassTxt, damageTypeTxt, simpleDamageTxt, lastCritChanceTxt,
               isCriticalTxt, critDamageTxt, criticalHitChanceTxt, damageGivenByDealer, armourPenetrationTxt,
               recieverNameTxt, recieverClassTxt, armourTxt, armourProtectionTxt, rpsPercentageTxt,
               finalHealthDamageTxt, finalArmorDamageTxt, lastHealthTxt, healthTxt, lastArmorTxt, armorTxt,
               moneyInvolvedTxt, isKnockDownTxt, isKnockOutTxt)
    } UIStats;
    engine::Ref<engine::Object> m_bikeLines, m_hitLines; // filled with one label a value
    FIELDS(m_bikeLines, m_hitLines)

    void InitValues(const Vehicle& aVeh);
    // Does nothing for stats whose isAnyPlayer is false.
    void UpdateRPGValue(const RPGStats& aStats);

private:
    void MakeLines(); // at their first use, which may come before they are shown
};
