#pragma once
// An ability's upgrade; its id is the screen's first custom data.
#include "SuperstarLevelUp.h"

class UISuperstarAbilityLevelUp : public SuperstarLevelUp {
public:
    engine::Ref<engine::Label> abilityNameText;
    engine::Ref<engine::Object> m_AbilityIcon;
    MORE_FIELDS(SuperstarLevelUp, abilityNameText, m_AbilityIcon)
    MORE_HANDLERS(SuperstarLevelUp)
    void onClickContinueButton() override; // back to the ability's popup

protected:
    std::vector<LevelUpRow> ListChanges(MySuperStar& star) override;

private:
    std::string GetAbilityId() const;
};
