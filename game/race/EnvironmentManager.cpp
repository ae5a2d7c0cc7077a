#include "EnvironmentManager.h"

#include "InGameSceneManager.h"
#include "engine/core/World.h"
#include "game/shell/Utilities.h"
#include "game/shell/settings/QualitySetting.h"

void EnvironmentManager::OnStart() {
    instance = this;
    GetWorld().SetActiveScene(engine::ToName(m_currentScene));
    ApplyDeveloperSwitches();
    if (InGameSceneManager::Instance) InGameSceneManager::Instance->ArenaLoadingDone(*this);
}

void EnvironmentManager::ApplyDeveloperSwitches() const {
    if (Utilities::m_disableSideWall)
        for (const auto& wall : {m_sideWallLeft, m_sideWallRight}) wall->SetActive(false);
    if (Utilities::m_disableEnvironment)
        for (const auto& object : m_enviornmentObjects) object->SetActive(false);
    if (const auto& quality = QualityControl::QualitySetting::Instance) quality->Show(); // for m_disablePPS
}
