/*
 * Shows combat numbers as lines of text, one value to a line. InitValues writes the figures of a
 * bike and UpdateRPGValue those of a hit; both call MakeLines before they write, so the labels
 * exist whichever comes first. MakeLines walks the fields of UIStats with a Maker, which creates a
 * line for each field and stores its label there. After that only texts and colours change.
 */
#include "RPGTestScript.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"
#include "game/combat/RPGStats.h"
#include "game/vehicles/Vehicle.h"

using namespace engine;

REGISTER_COMPONENT(RPGTestScript)

namespace {

// Makes the labels in the order of the fields: those of the bike come first.
struct Maker {
    Object &bikeLines, &hitLines;
    int count = 0;
    void operator()(const char* name, Ref<Label>& label) {
        // The first nine names in the FIELDS list belong to the bike. The count is compared before
        // it goes up, so 0 to 8 land under bikeLines, and dealerNameTxt, at 9, is the first under
        // hitLines. Another bike value needs a higher number here.
        constexpr int OfBike = 9;
        Object* line =
            World::Get().Instantiate(FindTemplate("DevTools/Line"), count++ < OfBike ? &bikeLines : &hitLines);
        line->m_name = name;
        label = line->Get<Label>();
    }
};

// The cast gives ToText one type for whole numbers and fractions alike; whole numbers beyond 2^24
// may come out rounded.
template <class Value>
void Show(const Ref<Label>& label, const char* what, Value value) {
    label->SetText(what + ToText(static_cast<float>(value)));
}

void Mark(const Ref<Label>& label, bool isTrue) { label->m_colour = isTrue ? Hex(0x6BE04A) : Hex(0xFF6A50); }

} // namespace

void RPGTestScript::MakeLines() {
    // The first label doubles as the sign that the lines are made, so later calls add no
    // duplicates.
    if (UIStats.initialHealthTxt) return;
    Maker maker{*m_bikeLines, *m_hitLines};
    RPGUIProperties::VisitFields(maker, UIStats);
    // These three texts stay fixed: Mark later tells yes from no by colour alone.
    UIStats.isCriticalTxt->SetText("Critical");
    UIStats.isKnockDownTxt->SetText("Knock Down");
    UIStats.isKnockOutTxt->SetText("Knock Out");
}

void RPGTestScript::InitValues(const Vehicle& aVeh) {
    MakeLines();
    Show(UIStats.initialHealthTxt, "Health: ", aVeh.m_playerHealth);
    Show(UIStats.initialArmorTxt, "Armor: ", aVeh.m_armor);
    Show(UIStats.initialArmorPenetrationTxt, "Arm Pen: ", aVeh.m_armourPenetration);
    Show(UIStats.initialDamageTxt, "Damage: ", aVeh.m_damage);
    Show(UIStats.initialCriticalChanceTxt, "Crit Chance: ", aVeh.m_criticalChance);
    Show(UIStats.criticalMultiplierTxt, "Crit Multi: ", aVeh.m_criticalMultiplier);
    Show(UIStats.criticalIncreasePercentTxt, "Crit Inc %: ", aVeh.m_critIncrPerc);
    Show(UIStats.punchDefaultVal, "Punch Damage: ", aVeh.m_punchDamage);
    Show(UIStats.kickDefaultVal, "Kick Damage: ", aVeh.m_kickDamage);
}

void RPGTestScript::UpdateRPGValue(const RPGStats& aStats) {
    // Returning before anything is written leaves the last hit that involved a player on show.
    if (!aStats.isAnyPlayer) return;
    MakeLines();
    UIStats.dealerNameTxt->SetText(aStats.dealerName);
    UIStats.dealerClassTxt->SetText(ToName(aStats.dealerClass));
    UIStats.damageTypeTxt->SetText(ToName(aStats.damageType));
    Show(UIStats.simpleDamageTxt, "Initial Damage: ", aStats.basicDamageVal);
    Show(UIStats.lastCritChanceTxt, "Last Crit: ", aStats.lastCriticalChance);
    Show(UIStats.critDamageTxt, "Crit Damage: ", aStats.critDamage);
    Show(UIStats.criticalHitChanceTxt, "Crit Chance: ", aStats.criticalHitChance);
    Show(UIStats.damageGivenByDealer, "Dealer Damage: ", aStats.damageGivenByDealer);
    Show(UIStats.armourPenetrationTxt, "Arm Pen: ", aStats.armourPenetration);
    UIStats.recieverNameTxt->SetText(aStats.recieverName);
    UIStats.recieverClassTxt->SetText(ToName(aStats.recieverClass));
    Show(UIStats.armourTxt, "Arm: ", aStats.armour);
    Show(UIStats.armourProtectionTxt, "Armour Prot: ", aStats.protectionByArmor);
    Show(UIStats.rpsPercentageTxt, "RPS Percent: ", aStats.rpsPercentage);
    Show(UIStats.finalHealthDamageTxt, "Final Health Damage: ", aStats.finalHealthDamage);
    Show(UIStats.finalArmorDamageTxt, "Final Armor Damage: ", aStats.finalArmorDamage);
    Show(UIStats.lastHealthTxt, "Last Health: ", aStats.lastHealth);
    Show(UIStats.healthTxt, "Health: ", aStats.currentHealth);
    Show(UIStats.lastArmorTxt, "Last Armor: ", aStats.lastArmor);
    Show(UIStats.armorTxt, "Armor: ", aStats.currentArmor);
    Show(UIStats.moneyInvolvedTxt, "Money: ", aStats.involvedMoney);
    Mark(UIStats.isCriticalTxt, aStats.isCriticalHit);
    Mark(UIStats.isKnockDownTxt, aStats.knockDown);
    Mark(UIStats.isKnockOutTxt, aStats.knockOut);
}
