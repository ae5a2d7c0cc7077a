#pragma once
// A part of the trophy road as a row of rewards, over a bar that shows how far the player has come.
// "Prefabs/LeagueRewardStrip" in a layout.
#include "LeagueSystemManager.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Rect;
class ScrollView;
} // namespace engine

class LeagueRewardStrip : public engine::Component {
public:
    engine::Ref<engine::ScrollView> m_view;
    engine::Ref<engine::Rect> rewardItemParent, progressBar;
    FIELDS(m_view, rewardItemParent, progressBar)

    void Show(const std::vector<const LeagueSystemManager::Milestone*>& milestones);

private:
    void ScrollToPlayer();
    std::size_t m_next = 0; // reward that the player reaches next, or the last one
};
