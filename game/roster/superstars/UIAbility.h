#pragma once
// One of a superstar's abilities; a tap opens its popup. Its layout is "Prefabs/Ability".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>
#include <string>

namespace engine {
class Label;
}

class MySuperStar;

class UIAbility : public engine::Component {
public:
    engine::Ref<engine::Label> abilityName_Text, abilityLevel_Text;
    engine::Ref<engine::Object> abilityIcon, m_classColour, m_upgraedPossible;
    FIELDS(abilityName_Text, abilityLevel_Text, abilityIcon, m_classColour, m_upgraedPossible)
    HANDLERS(ShowAbilityInfo)

    void SetAbility(std::shared_ptr<MySuperStar> mySuperStar, const std::string& a_abilityId);
    void ShowAbilityInfo();
    const std::string& GetAbilityId() const { return m_abilityId; }

private:
    std::shared_ptr<MySuperStar> m_MySuperStar;
    std::string m_abilityId;
};

// Fills the row's children, which are copied from the first, with the superstar's abilities.
void ShowAbilities(engine::Object& row, const std::shared_ptr<MySuperStar>& star);
