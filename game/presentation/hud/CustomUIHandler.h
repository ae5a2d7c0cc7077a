#pragma once
// Layouts of the race's buttons. The handler keeps the player's choice, the holder applies it.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"
#include "engine/core/Names.h"

#include <vector>

namespace engine {
class Rect;
}

NAMED_ENUM(eUITemplate, None, Default, Template_01, Template_02, Template_03, MAX)

struct UITemplate { // places of the five groups, from the screen's edges
    eUITemplate m_eUITemplate = eUITemplate::Default;
    engine::Vec2 m_turningButtonsPosition{0}, m_boostButtonPosition{0}, m_kickButtonPosition{0},
        m_ability1ButtonPosition{0}, m_ability2ButtonPosition{0};
};

class CustomUIHandler {
public:
    static CustomUIHandler& Instance();
    void UpdateCustomUITemplate(eUITemplate id); // for this race and all to come
    const UITemplate& GetCurrent() const;
    const UITemplate& GetUITemplateData(eUITemplate id) const; // the first one for an unknown id
    static inline engine::Event<const UITemplate&> OnUpdateUITemplate;

    CustomUIHandler();

private:
    std::vector<UITemplate> m_customTemplates;
};

class CustomUIHolder : public engine::Component {
public:
    engine::Ref<engine::Rect> m_turningButtonsRT, m_boostButtonRT, m_kickButtonRT, m_ability1ButtonRT,
        m_ability2ButtonRT, m_ability3ButtonRT, m_weaponButtonRT;
    FIELDS(m_turningButtonsRT, m_boostButtonRT, m_kickButtonRT, m_ability1ButtonRT, m_ability2ButtonRT,
           m_ability3ButtonRT, m_weaponButtonRT)
    void OnEnable() override;

private:
    void UpdateCustomUITemplate(const UITemplate& arrangement);
    engine::Routine MoveButtons(UITemplate arrangement);
};
