#include "GenericErrorPopUp.h"

#include "GameManager.h"
#include "engine/core/Object.h"

using namespace engine;

void GenericErrorPopUp::OnEnable() {
    Instance = this;
    const bool isLaunching = GameManager::instance && GameManager::instance->m_gameState == eGameState::Launch;
    m_closeButton->SetActive(!isLaunching);
    m_okButton->SetActive(!isLaunching);
}

void GenericErrorPopUp::OnDisable() { Instance = nullptr; }
