#pragma once
// Shows a new training level of a superstar.
#include "SuperstarLevelUp.h"

class UISuperstarTrainingLevelUp : public SuperstarLevelUp {
public:
    MORE_FIELDS(SuperstarLevelUp)
    MORE_HANDLERS(SuperstarLevelUp)
    void onClickContinueButton() override;

protected:
    std::vector<LevelUpRow> ListChanges(MySuperStar& star) override;
};
