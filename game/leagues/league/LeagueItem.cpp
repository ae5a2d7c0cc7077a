#include "LeagueItem.h"

#include "LeagueEmblem.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"

using namespace engine;

REGISTER_COMPONENT(LeagueItem)

void LeagueItem::SetLeagueItem(const LeagueSystemManager::Tier& tier, const LeagueSystemManager::Tier* previous,
                               bool isCurrent) {
    leagueIcon->Show(tier.tier_no);
    leagueName_Text->SetTerm(tier.tier_name);
    const bool isTop = !LeagueSystemManager::Instance().GetTier(tier.tier_no + 1);
    rewardValue_Text->SetText(GetMinimizedValue(previous ? previous->promotion_threshold : 0) +
                              (isTop ? "+" : " - " + GetMinimizedValue(tier.promotion_threshold - 1)));
    m_highlightObject->SetActive(isCurrent);
}

void LeagueItem::Tap() {
    if (m_onTap) m_onTap();
}

std::string LeagueItem::GetMinimizedValue(int a_value) {
    if (a_value >= 100000) return GetMinimizedValue(a_value / 1000) + "K";
    return a_value >= 1000 ? Number(a_value / 1000.0, "0.##") + "K" : std::to_string(a_value);
}
