#include "GenericErrorPopUp.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/shell/GameManager.h"

using namespace engine;

REGISTER_COMPONENT(GenericErrorPopUp)

void GenericErrorPopUp::OnEnable() {
    Instance = this;
    const bool isLaunching = GameManager::instance && GameManager::instance->m_gameState == eGameState::Launch;
    m_closeButton->SetActive(!isLaunching);
    m_okButton->SetActive(!isLaunching);
    if (!m_waiting) return;
    m_waiting->SetActive(isLaunching);
    Tween::Cancel(*m_waiting);
    if (isLaunching) Tween::RotateZ(*m_waiting, -360, 1.6, {.repeats = -1});
}

void GenericErrorPopUp::OnDisable() { Instance = nullptr; }
