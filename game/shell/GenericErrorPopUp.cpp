#include "GenericErrorPopUp.h"

#include "GameManager.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

using namespace engine;

REGISTER_COMPONENT(GenericErrorPopUp)

void GenericErrorPopUp::OnEnable() {
    Instance = this;
    const bool isLaunching = GameManager::instance && GameManager::instance->m_gameState == eGameState::Launch;
    m_closeButton->SetActive(!isLaunching);
    m_okButton->SetActive(!isLaunching);
}

void GenericErrorPopUp::OnDisable() { Instance = nullptr; }
