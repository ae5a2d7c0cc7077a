#include "KeyHint.h"

#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/text/Localisation.h"

using namespace engine;

REGISTER_COMPONENT(KeyHint)

void KeyHint::OnFrame() {
    if (!m_hasKey) ShowKey(); // buttons may be there before their keys
    m_face->m_alpha = m_hasKey && !Input::Get().HasFingers() ? 1.0f : 0.0f;
}

void KeyHint::ShowKey() {
    const std::string key = Input::Get().FindKey(GetObject().GetParent()->m_name);
    m_hasKey = !key.empty();
    const std::string term = "KEYBOARD_" + key; // only some key names are translated
    if (Localisation::Get().Find(term)) m_key->SetTerm(term);
    else m_key->SetText(key);
}
