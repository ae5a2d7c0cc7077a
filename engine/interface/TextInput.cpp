/*
 * Holds the text of an input field and keeps its label, caret and hint in step with it. Typing and
 * erasing build a whole new text and hand it to Set, which cuts it to the limit and tells the
 * listeners. One shared reference names the field with focus, so no two have it together.
 */
#include "Elements.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"

#include <cmath>

namespace engine {

REGISTER_COMPONENT(TextInput)

namespace {

Ref<TextInput> s_focused;

} // namespace

TextInput* TextInput::GetFocused() { return s_focused; }
bool TextInput::HasFocus() const { return s_focused == this; }

void TextInput::Focus(bool isOn) {
    const Ref<TextInput> before = s_focused;
    if (isOn) s_focused = this;
    else if (HasFocus()) s_focused = nullptr;
    // Show asks HasFocus, so the field that loses focus is redrawn after the switch.
    if (before) before->Show();
    Show();
}

void TextInput::OnEnable() { Show(); }
void TextInput::OnDisable() {
    Focus(false);
    Control::OnDisable();
}

void TextInput::OnFrame() {
    if (HasFocus()) m_label->m_hasCaret = std::fmod(GetWorld().m_realTime, 1.0) < 0.55; // blinks
}

void TextInput::Show() {
    m_label->SetText(m_text);
    m_label->m_hasCaret = HasFocus();
    if (m_hint) m_hint->GetObject().SetActive(m_text.empty() && !HasFocus());
}

void TextInput::PointerUp(Vec2 point, bool isClick) {
    const Life life = GetLife();
    Control::PointerUp(point, isClick);
    if (isClick && life.IsAlive()) Focus(true);
}

// A listener may set another text; it is not called again for that.
void TextInput::Set(const std::string& text) {
    const std::string fitting = m_limit > 0 ? FirstLetters(text, static_cast<std::size_t>(m_limit)) : text;
    if (fitting == m_text) return;
    m_text = fitting;
    Show();
    if (m_isChanging) return;
    m_isChanging = true;
    GetWorld().Guard(this, "a change", [&] { m_onChange.Raise(fitting); });
    m_isChanging = false;
}

void TextInput::Type(const std::string& text) {
    std::string line = text; // pasted text may hold line breaks
    // Without the cast, bytes of accented letters are negative where char is signed, and would be
    // erased too.
    std::erase_if(line, [](char letter) { return static_cast<unsigned char>(letter) < ' '; });
    Set(m_text + line);
}

void TextInput::Erase() {
    if (!m_text.empty()) Set(FirstLetters(m_text, CountLetters(m_text) - 1));
}

void TextInput::Submit() {
    const std::string text = m_text;
    // Focus goes before the listeners run, so one that focuses a field does not see it taken away
    // again.
    Focus(false);
    GetWorld().Guard(this, "a submitted text", [&] { m_onSubmit.Raise(text); });
}

} // namespace engine
