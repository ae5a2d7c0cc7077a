#pragma once
// All player levels with their rewards in a row, and the bar that has come as far as the player.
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

    void Show(); // the player's level of now
    void OnEnable() override;

private:
    void ScrollToPlayer();
};

std::size_t FindNextLevelReward(); // of a level that is still ahead, in the file's order; the last one at the end
