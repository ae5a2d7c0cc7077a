#pragma once
// A tab of the season's challenges: today's, or those of a week. "Prefabs/SeasonWeek" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>

namespace engine {
class Label;
class Toggle;
} // namespace engine

class WeekButtons : public engine::Component {
public:
    struct State {
        int week = 0; // 0 = today
        int completed = 0, total = 0;
        bool isLocked = false, isWaiting = false; // still to begin; something can be collected
    };
    engine::Ref<engine::Toggle> button;
    engine::Ref<engine::Label> btnText, progressText;
    engine::Ref<engine::Object> lockImage, badge;
    FIELDS(button, btnText, progressText, lockImage, badge)
    HANDLERS(Press)

    std::function<void()> m_onPress;

    void Show(const State& state);
    void Press() {
        if (m_onPress) m_onPress();
    }
};
