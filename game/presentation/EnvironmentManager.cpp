#include "EnvironmentManager.h"

#include "game/race/InGameSceneManager.h"

void EnvironmentManager::OnStart() {
    instance = this;
    if (InGameSceneManager::Instance) InGameSceneManager::Instance->ArenaLoadingDone(*this);
}
