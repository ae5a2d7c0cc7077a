/*
 * Shows an ability's stats as rows, one for each stat of the present level. ShowAbilityStats makes
 * sure that there are enough rows, hides the spare ones and hands each of the others its two
 * percentages through Init.
 */
#include "AbilityInfoPopupStatItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/progression/MySuperStar.h"

using namespace engine;

REGISTER_COMPONENT(AbilityInfoPopupStatItem)

void AbilityInfoPopupStatItem::Init(const std::string& name, int currentPercent, int nextPercent) {
    m_StatName->SetTerm(name);
    m_CurrentUpgradePercent->SetText(std::to_string(currentPercent) + "%");
    m_NextUpgradePercent->SetText(std::to_string(nextPercent) + "%");
    // Without a next value the number is still written, as "-1%" for instance, but hidden together
    // with the arrow.
    m_ArrowSeprator->SetActive(nextPercent > 0);
    m_NextUpgradePercent->GetObject().SetActive(nextPercent > 0);
}

void ShowAbilityStats(Object& list, const MyAbility& ability, bool hasNext) {
    // Rows are added but never removed, so a list once grown to 5 shows 3 stats by hiding 2 rows.
    // It must have a first child to copy if there are stats.
    const auto &now = ability.m_currentStats, &next = ability.m_nextStats;
    while (list.GetChildCount() < now.size()) World::Get().Copy(list.GetChild(0), &list);
    for (std::size_t i = 0; i < list.GetChildCount(); ++i) {
        Object& each = list.GetChild(i);
        each.SetActive(i < now.size());
        // The two levels are matched by position, not by name; a stat beyond the end of the next
        // level's list gets -1.
        if (i < now.size())
            each.Get<AbilityInfoPopupStatItem>()->Init(now[i].m_stat_name, now[i].m_percent_inc,
                                                       hasNext && i < next.size() ? next[i].m_percent_inc : -1);
    }
}
