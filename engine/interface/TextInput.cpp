#include "Elements.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

#include <cmath>

namespace engine {

REGISTER_COMPONENT(TextInput)

namespace {

Ref<TextInput> s_focused;

bool IsInsideLetter(char byte) { return (byte & 0xC0) == 0x80; }

// The first letters of a UTF-8 text.
std::string Shorten(const std::string& text, int letters) {
    if (letters <= 0) return text;
    std::size_t end = 0;
    for (; end < text.size(); ++end)
        if (!IsInsideLetter(text[end]) && letters-- == 0) break;
    return text.substr(0, end);
}

} // namespace

TextInput* TextInput::GetFocused() { return s_focused; }
bool TextInput::HasFocus() const { return s_focused == this; }

void TextInput::Focus(bool isOn) {
    const Ref<TextInput> before = s_focused;
    if (isOn) s_focused = this;
    else if (HasFocus()) s_focused = nullptr;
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
    const std::string fitting = Shorten(text, m_limit);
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
    std::erase_if(line, [](char letter) { return static_cast<unsigned char>(letter) < ' '; });
    Set(m_text + line);
}

void TextInput::Erase() {
    std::size_t end = m_text.size();
    while (end > 0 && IsInsideLetter(m_text[end - 1])) --end;
    if (end > 0) Set(m_text.substr(0, end - 1));
}

void TextInput::Submit() {
    const std::string text = m_text;
    Focus(false);
    GetWorld().Guard(this, "a submitted text", [&] { m_onSubmit.Raise(text); });
}

} // namespace engine
