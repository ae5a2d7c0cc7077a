/*
 * Lists how a training changed the superstar's level and four of its stats, from the values kept
 * in LastTrainingLevelComponet to the current ones.
 */
#include "UISuperstarTrainingLevelUp.h"

#include "engine/core/TemplateFile.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/screens/ScreenController.h"

REGISTER_COMPONENT(UISuperstarTrainingLevelUp)

std::vector<LevelUpRow> UISuperstarTrainingLevelUp::ListChanges(MySuperStar& star) {
    const auto& before = CharacterManager::Instance().LastTrainingLevelComponet;
    const MySuperStarStats& now = star.m_myStats;
    // The order here is the order on the panel, as the base class fills its rows by index.
    return {{"TRAINING", before.TrainingLevel, star.m_training_level, {.icon = "dumbbell"}},
            {"STAT_HEALTH", before.Health, now.m_health, {.icon = "heart", .colour = "red"}},
            {"STAT_DAMAGE", before.Damage, now.m_damage, {.icon = "fist", .colour = "orange"}},
            {"STAT_ARMOUR", before.Armor, now.m_armor, {.icon = "shield", .colour = "teal"}},
            {"STAT_PENETRATION", before.Penetration, now.m_armor_penetration, {.icon = "target", .colour = "pink"}}};
}

void UISuperstarTrainingLevelUp::onClickContinueButton() {
    // Leads back to the training screen, not to the superstar's.
    ScreenController::Instance->ShowScreen(eScreens::SuperstarTrainingScreen);
}
