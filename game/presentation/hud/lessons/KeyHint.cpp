#include "KeyHint.h"

#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/text/Localisation.h"
#include "game/shell/LocalizationUtility.h"

using namespace engine;

REGISTER_COMPONENT(KeyHint)

void KeyHint::OnFrame() {
    const std::string key = Input::Get().FindKey(GetObject().GetParent()->m_name);
    m_face->m_alpha = key.empty() || Input::Get().HasFingers() ? 0.0f : 1.0f;
    const std::string term = "KEYBOARD_" + key; // most keys are called alike everywhere
    m_key->SetText(Localisation::Get().Find(term) ? LocalizationUtility::GetTermValue(term) : key);
}
