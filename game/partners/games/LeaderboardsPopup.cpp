/*
 * Shows the leaderboards, one to a tab, and the scores of the chosen one. OnEnable names the tabs,
 * finds the board to open with and calls ShowBoard, which gives the row list a function to fill
 * its rows and then their number.
 */
#include "LeaderboardsPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "engine/platform/GameServices.h"
#include "game/backend/BackendDataManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(LeaderboardRow)
REGISTER_COMPONENT(LeaderboardsPopup)

void LeaderboardsPopup::OnEnable() {
    const auto boards = GameServices::Get().GetLeaderboards();
    for (std::size_t i = 0; i < m_tabs.size(); ++i) {
        // Spare tabs are hidden: with five tabs and three boards, the last two go.
        m_tabs[i]->GetObject().SetActive(i < boards.size());
        if (i < boards.size()) m_tabNames[i]->SetTerm(boards[i].name);
    }
    // This is null when the custom data holds no string; an id that is not found leads to the
    // first board.
    const auto* wanted = std::any_cast<std::string>(&myCustonData);
    const auto found = std::ranges::find(boards, wanted ? *wanted : "", &GameServices::Leaderboard::id);
    const auto first = found == boards.end() ? 0 : found - boards.begin();
    // Quietly, as the board is shown by the call below and not by the toggle.
    m_tabs[static_cast<std::size_t>(first)]->SetQuietly(true);
    ShowBoard(static_cast<int>(first));
}

void LeaderboardsPopup::ShowBoard(int number) {
    const auto scores = GameServices::Get().GetLeaderboards().at(static_cast<std::size_t>(number)).scores;
    const std::string player =
        BackendDataManager::instance ? BackendDataManager::instance->playerProfileData.data.username : "";
    // The function holds copies of the scores and the name, since the list keeps it after
    // ShowBoard has returned.
    m_rows->m_fill = [scores, player](Object& object, int index) {
        const GameServices::Score& each = scores[static_cast<std::size_t>(index)];
        const LeaderboardRow& row = *object.Get<LeaderboardRow>();
        // An entry without a name is the player's own.
        row.m_ground->m_look = each.name.empty() ? "ownRow" : index % 2 == 0 ? "row" : "stripeRow";
        row.m_place->SetText(std::to_string(index + 1));
        row.m_name->SetText(each.name.empty() ? player : each.name);
        row.m_score->SetText(std::to_string(each.score));
    };
    m_rows->SetRowCount(static_cast<int>(scores.size()));
    const auto own = std::ranges::find(scores, "", &GameServices::Score::name);
    if (own != scores.end()) m_rows->ShowRow(static_cast<int>(own - scores.begin()));
}
