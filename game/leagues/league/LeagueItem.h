#pragma once
// A tier and the trophies that it spans. "Prefabs/LeagueItem" in a layout.
#include "LeagueSystemManager.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class LeagueEmblem;

class LeagueItem : public engine::Component {
public:
    engine::Ref<LeagueEmblem> leagueIcon;
    engine::Ref<engine::Label> rewardValue_Text, leagueName_Text;
    engine::Ref<engine::Object> m_highlightObject;
    FIELDS(leagueIcon, rewardValue_Text, leagueName_Text, m_highlightObject)
    HANDLERS(Tap)

    std::function<void()> m_onTap;
    void Tap();

    void SetLeagueItem(const LeagueSystemManager::Tier& tier, const LeagueSystemManager::Tier* previous,
                       bool isCurrent);
    static std::string GetMinimizedValue(int a_value); // 1500 is "1.5K"
};
