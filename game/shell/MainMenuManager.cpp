#include "MainMenuManager.h"

#include "engine/core/TemplateFile.h"

REGISTER_COMPONENT(MainMenuManager)

void MainMenuManager::OnCreate() { Instance = this; }
