/*
 * Describes one quality of a superstar: its icon and name, how far training and abilities can go
 * at it, and the enhancers it takes. The limits are worked out for the quality given, not for the
 * one the superstar has. The superstar supplies its abilities and its group's enhancers, and tells
 * whether this block is the present one.
 */
#include "QualityBlocks.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(QualityBlocks)

namespace {

void Write(Label& label, const char* term, int number) {
    label.SetText(
        LocalizationUtility::InsertValueInString(LocalizationUtility::GetTermValue(term), std::to_string(number)));
}

// The highest level that any of the superstar's abilities can reach at this quality: if one can
// reach 3 and another 5, the result is 5. It is 1 if none has an open level.
int FindBestAbility(const MySuperStar& star, int quality) {
    int best = 1;
    for (const std::string& id : star.m_abilityNames)
        if (const auto* level = CharacterManager::Instance().m_gameAbility.GetHighestOpenLevel(id, quality))
            best = std::max(best, level->m_level);
    return best;
}

} // namespace

void QualityBlocks::Show(const QualityConfig& quality, const MySuperStar& star) {
    const CharacterManager& roster = CharacterManager::Instance();
    // Null if no training level is set for the quality; the block then shows 1.
    const TrainingLevelConfig* training = roster.m_trainingManager.GetMaxConfigForQuality(quality.m_level);
    AssetDataManager::GetQualityIcon(quality.m_level).ShowIn(*qualityIcon);
    headingTxt->SetTerm(quality.m_code);
    m_present->SetActive(quality.m_level == star.m_quality_level);
    Write(*trainingTxt, "QUALITY_TRAINING", training ? training->m_level : 1);
    Write(*abilityTxt, "QUALITY_ABILITIES", FindBestAbility(star, quality.m_level));
    // The superstar's group must exist here, as the result is not checked.
    const auto& items = roster.GetSuperStarGroup(star.m_characterShortName)->m_allowedEnhancers;
    // An enhancer that is not needed hides its icon and count. Its id is then not looked up
    // either, which matters because at() throws if the group has no such place.
    const auto show = [&](Object& icon, Label& count, std::size_t item, int units) {
        icon.SetActive(units > 0);
        count.GetObject().SetActive(units > 0);
        if (units > 0) AssetDataManager::SetSprite(icon, items.at(item), TextureTypes::Currency);
        count.SetText(std::to_string(units));
    };
    // Follows the common enhancers alone; the other two counts have no influence on it.
    m_needs->SetActive(quality.m_common_enhancers > 0);
    show(*commonEnhancer, *commonCountTxt, EnhancerPlace::Common, quality.m_common_enhancers);
    show(*classEnhancer, *classCountTxt, EnhancerPlace::Class, quality.m_class_enhancers);
    show(*superstarEnhancer, *superstarTxt, EnhancerPlace::Superstar, quality.m_superstar_enhancers);
}
