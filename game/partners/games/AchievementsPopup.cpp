/*
 * Fills the list with the achievements and their progress whenever the popup is enabled. Rows are
 * copied from the first one until there are enough, so the list has to hold at least one, and rows
 * of an earlier opening are used again.
 */
#include "AchievementsPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/platform/GameServices.h"

using namespace engine;

REGISTER_COMPONENT(AchievementItem)
REGISTER_COMPONENT(AchievementsPopup)

void AchievementsPopup::OnEnable() {
    const auto achievements = GameServices::Get().GetAchievements();
    while (m_list->GetChildCount() < achievements.size()) GetWorld().Copy(m_list->GetChild(0), m_list);
    for (std::size_t i = 0; i < achievements.size(); ++i) {
        const GameServices::Achievement& goal = achievements[i];
        const AchievementItem& item = *m_list->GetChild(i).Get<AchievementItem>();
        const bool isDone = goal.done >= goal.steps;
        item.m_icon->m_icon = goal.icon;
        item.m_name->SetTerm(goal.name);
        item.m_description->SetTerm(goal.description);
        // Counted in units of goal.each: with 120 of 500 steps done and 100 to a unit, this reads
        // 1/5, while the bar is filled to 0.24.
        item.m_steps->SetText(std::to_string(goal.done / goal.each) + "/" + std::to_string(goal.steps / goal.each));
        item.m_bar->m_look = isDone ? "goldBar" : "tealBar";
        item.m_bar->m_fill = static_cast<float>(goal.done) / static_cast<float>(goal.steps);
        item.m_check->SetActive(isDone);
    }
}
