#pragma once
// Lists the achievements, with the player's progress.
#include "game/shell/popups/UiPopup.h"

namespace engine {
class Icon;
class Label;
class Shape;
} // namespace engine

class AchievementItem : public engine::Component {
public:
    engine::Ref<engine::Icon> m_icon;
    engine::Ref<engine::Label> m_name, m_description, m_steps;
    engine::Ref<engine::Shape> m_bar;
    engine::Ref<engine::Object> m_check; // it is done
    FIELDS(m_icon, m_name, m_description, m_steps, m_bar, m_check)
};

class AchievementsPopup : public UiPopup {
public:
    engine::Ref<engine::Object> m_list; // its first item is copied as often as there are achievements
    MORE_FIELDS(UiPopup, m_list)

    void OnEnable() override;
};
