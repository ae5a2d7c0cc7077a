#pragma once
// All player levels with their rewards in a row, and a bar that ends at the player's level.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Rect;
class ScrollView;
} // namespace engine

class LevelTrack : public engine::Component {
public:
    engine::Ref<engine::Object> m_levels;
    engine::Ref<engine::Rect> progressFillBar;
    engine::Ref<engine::ScrollView> m_scroll;
    FIELDS(m_levels, progressFillBar, m_scroll)

    void Show(); // updates it to the player's level
    void OnEnable() override;

private:
    void ScrollToPlayer();
};

std::size_t FindNextLevelReward(); // index in level_up_reward; the last one if no reward is ahead
