#pragma once
// Shows the leaderboards, with the player's place. Opens with the leaderboard in its custom data, else the first.
#include "game/shell/popups/UiPopup.h"

#include <vector>

namespace engine {
class Label;
class RowList;
class Shape;
class Toggle;
} // namespace engine

class LeaderboardRow : public engine::Component {
public:
    engine::Ref<engine::Shape> m_ground;
    engine::Ref<engine::Label> m_place, m_name, m_score;
    FIELDS(m_ground, m_place, m_name, m_score)
};

class LeaderboardsPopup : public UiPopup {
public:
    std::vector<engine::Ref<engine::Toggle>> m_tabs;
    std::vector<engine::Ref<engine::Label>> m_tabNames;
    engine::Ref<engine::RowList> m_rows;
    MORE_FIELDS(UiPopup, m_tabs, m_tabNames, m_rows)
    MORE_HANDLERS(UiPopup, ShowBoard)

    void OnEnable() override;
    void ShowBoard(int number);
};
