/*
 * Shows messages on a single shared panel, which springs up, stays for a while and fades. The
 * static methods settle colour, duration and fade step, then hand them to Show, which resets the
 * panel and starts Fade anew.
 */
#include "ToastMessage.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/shell/LocalizationUtility.h"

using namespace engine;

REGISTER_COMPONENT(ToastMessage)

void ToastMessage::OnCreate() { ClaimInstance(Instance); }

void ToastMessage::ShowMessage(const std::string& a_displayMessage, eToastTypes a_toastTypes) {
    if (!Instance) return LogInfo(a_displayMessage);
    const auto show = [&](const Colour& colour, float duration) {
        Instance->Show(a_displayMessage, colour, duration, Instance->m_fadeSpeed);
    };
    switch (a_toastTypes) {
    case eToastTypes::WARNING: return show(Instance->m_warningColor, Instance->m_warningDuration);
    case eToastTypes::POSITIVE: return show(Instance->m_positiveColor, Instance->m_positiveDuration);
    case eToastTypes::NEGATIVE: return show(Instance->m_negativeColor, Instance->m_negativeDuration);
    default: return show(Instance->m_defaultColor, Instance->m_defaultDuration);
    }
}

void ToastMessage::ShowMessage(const std::string& a_displayMessage, std::optional<Colour> a_color, float a_duration,
                               float a_step) {
    if (!Instance) return LogInfo(a_displayMessage);
    Instance->Show(a_displayMessage, a_color.value_or(Instance->m_defaultColor), a_duration, a_step);
}

void ToastMessage::ShowHint(const std::string& term) {
    // At 0.01 a frame the fade takes about 100 frames, against 25 with the default step of 0.04.
    constexpr float Seconds = 1.5f, Step = 0.01f;
    ShowMessage(LocalizationUtility::GetTermValue(term), {}, Seconds, Step);
}

void ToastMessage::Show(const std::string& text, const Colour& colour, float duration, float step) {
    m_canvasGroup->m_alpha = 1;
    m_displayText->m_colour = colour;
    m_displayText->SetText(text);
    Object& panel = m_canvasGroup->GetObject();
    // Scaling left over from the previous toast would otherwise work against the new one.
    Tween::Cancel(panel);
    panel.Get<Rect>()->m_scale = Vec2(0.85f);
    Tween::Scale(panel, Vec2(1), 0.25, {.ease = Ease::OutBack});

    // An earlier Fade that is still running would take opacity from the new text and end it too
    // soon.
    StopRoutine(m_fadeProcedure);
    m_fadeProcedure = StartRoutine(Fade(duration, step));
}

Routine ToastMessage::Fade(float duration, float step) {
    co_await Seconds(duration);
    // The first wait is in seconds, but the fade counts frames, so its length depends on the frame
    // rate.
    while (m_canvasGroup->m_alpha > 0) {
        m_canvasGroup->m_alpha -= step;
        co_await NextFrame();
    }
}
