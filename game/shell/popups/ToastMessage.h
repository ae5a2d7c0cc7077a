#pragma once
// One short line of text that fades by itself. A new one takes the place of the old at once.
#include "eToastTypes.h"
#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <optional>

namespace engine {
class Group;
class Label;
} // namespace engine

class ToastMessage : public engine::Component {
public:
    static inline engine::Ref<ToastMessage> Instance;

    // Without an instance (tests, tools) the text goes to the log.
    static void ShowMessage(const std::string& a_displayMessage, eToastTypes a_toastTypes = eToastTypes::DEFAULT);
    static void ShowHint(const std::string& term); // in the player's language; it fades slowly
    // The step is the opacity taken away in each frame of the fade.
    static void ShowMessage(const std::string& a_displayMessage, std::optional<engine::Colour> a_color,
                            float a_duration, float a_step);

    engine::Ref<engine::Group> m_canvasGroup; // fades the whole toast
    engine::Ref<engine::Label> m_displayText;
    float m_fadeSpeed = 0.04f;
    engine::Colour m_defaultColor, m_warningColor, m_positiveColor, m_negativeColor;
    float m_defaultDuration = 2, m_warningDuration = 2.5f, m_positiveDuration = 2, m_negativeDuration = 2.5f;
    FIELDS(m_canvasGroup, m_displayText, m_fadeSpeed, m_defaultColor, m_warningColor, m_positiveColor, m_negativeColor,
           m_defaultDuration, m_warningDuration, m_positiveDuration, m_negativeDuration)

    void OnCreate() override;

private:
    void Show(const std::string& text, const engine::Colour& colour, float duration, float step);
    engine::Routine Fade(float duration, float step);

    engine::RoutineRef m_fadeProcedure;
};
