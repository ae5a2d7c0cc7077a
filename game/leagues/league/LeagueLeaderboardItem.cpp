#include "LeagueLeaderboardItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(LeagueLeaderboardItem)

void LeagueLeaderboardItem::setItem(const char* look, int rank, const std::string& name, int rewardvalue) {
    BG->m_look = look;
    rank_Text->SetText(std::to_string(rank));
    playerName_Text->SetText(name);
    reward_Text->SetText(std::to_string(rewardvalue));
}
