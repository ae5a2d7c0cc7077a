#include "EnvironmentManager.h"

void EnvironmentManager::OnStart() { instance = this; }
