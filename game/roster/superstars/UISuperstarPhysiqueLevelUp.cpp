/*
 * Builds the panel for an upgraded quality by comparing LastQualityLevelComponet, which holds the
 * values from before, with the superstar as it is now. ListChanges both fills the two quality
 * badges and returns the rows: the training limit, the ability limits and the critical damage.
 */
#include "UISuperstarPhysiqueLevelUp.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UISuperstarPhysiqueLevelUp)

std::vector<LevelUpRow> UISuperstarPhysiqueLevelUp::ListChanges(MySuperStar& star) {
    const CharacterManager& roster = CharacterManager::Instance();
    const auto& before = roster.LastQualityLevelComponet;
    const auto show = [&](engine::Object& icon, engine::Label& name, int level) {
        AssetDataManager::GetQualityIcon(level).ShowIn(icon);
        const QualityConfig* quality = roster.m_qualityManager.GetQualityForLevel(level);
        name.SetTerm(quality ? quality->m_code : "");
    };
    show(*currentQualityIcon, *currentQualityText, before.QualityLevel);
    show(*nextQualityIcon, *nextQualityText, star.m_quality_level);

    // Without a limit for the new quality the row repeats the old one and shows no change.
    const TrainingLevelConfig* most = roster.m_trainingManager.GetMaxConfigForQuality(star.m_quality_level);
    std::vector<LevelUpRow> rows{{"MOST_TRAINING",
                                  before.MaxTrainingLevel,
                                  most ? most->m_level : before.MaxTrainingLevel,
                                  {.icon = "dumbbell"}}};
    for (const std::string& id : star.m_abilityNames) { // the highest level that the quality allows
        const auto level = [&](int quality) {
            // If quality 2 opens an ability up to level 3 and quality 3 up to level 4, the row
            // counts from 3 to 4. Where no open level is found, level 1 is used.
            const GameAbilityLevel* best = roster.m_gameAbility.GetHighestOpenLevel(id, quality);
            return best ? best->m_level : 1;
        };
        // An ability without an entry is listed under its id.
        const auto* ability = roster.GetGroupAbility(star.m_characterId, id);
        rows.push_back({ability ? ability->m_ability_name : id, level(before.QualityLevel), level(star.m_quality_level),
                        AssetDataManager::GetAbilityIcon(star.m_characterShortName, id), "", true});
    }
    rows.push_back({"STAT_CRITICAL",
                    before.CriticleDamage,
                    star.m_myStats.m_critical_damage,
                    {.icon = "skull", .colour = "red"},
                    "%"});
    return rows;
}

void UISuperstarPhysiqueLevelUp::onClickContinueButton() {
    ButtonClicked("Continue");
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarScreen);
}
