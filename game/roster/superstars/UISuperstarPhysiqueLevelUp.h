/*
 * Adds a pair of quality badges, before and after, to the common panel.
 */
#pragma once
// Shows the upgrade of a superstar's quality.
#include "SuperstarLevelUp.h"

class UISuperstarPhysiqueLevelUp : public SuperstarLevelUp {
public:
    engine::Ref<engine::Object> currentQualityIcon, nextQualityIcon;
    engine::Ref<engine::Label> currentQualityText, nextQualityText;
    MORE_FIELDS(SuperstarLevelUp, currentQualityIcon, nextQualityIcon, currentQualityText, nextQualityText)
    MORE_HANDLERS(SuperstarLevelUp)
    void onClickContinueButton() override;

protected:
    // Besides returning the rows, it sets the icons and names of both qualities.
    std::vector<LevelUpRow> ListChanges(MySuperStar& star) override;
};
