#pragma once
// Explains an ability of a superstar that the player does not own yet.
#include "game/shell/popups/UiPopup.h"

#include <memory>

class MySuperStar;
struct MyAbility;

class AbilityInfoMaxLevelPopup : public UiPopup {
public:
    engine::Ref<engine::Object> m_AbilityIcon, m_classColour, m_AbilityInfoStatItemHolder;
    engine::Ref<engine::Label> abilityNameText, abilityLevelText, abilitydesText, m_hype;
    engine::Ref<engine::Label> currentLevelHeaderText, nextLevelHeaderText;
    MORE_FIELDS(UiPopup, m_AbilityIcon, m_classColour, m_AbilityInfoStatItemHolder, abilityNameText, abilityLevelText,
                abilitydesText, m_hype, currentLevelHeaderText, nextLevelHeaderText)
    MORE_HANDLERS(UiPopup)

    void Init(std::shared_ptr<MySuperStar> star, const std::string& ability);

protected:
    // Whether it has the highest level that the superstar's quality allows.
    bool IsMaxed(const MyAbility& ability) const;
    virtual void ShowUpgrade(const MyAbility&) {}

    std::shared_ptr<MySuperStar> mySuperStar;
    std::string m_abilityId;
};
