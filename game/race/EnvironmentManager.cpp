#include "EnvironmentManager.h"

#include "CheckPoint.h"
#include "CheckPointParent.h"
#include "InGameSceneManager.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "game/shell/Utilities.h"
#include "game/shell/settings/QualitySetting.h"
#include "items/ObstacleNonBreakableStatic.h"
#include "items/TrackRamp.h"

using namespace engine;

void EnvironmentManager::OnStart() {
    instance = this;
    GetWorld().SetActiveScene(engine::ToName(m_currentScene));
    ListWhatStandsOnRoad();
    ApplyDeveloperSwitches();
    if (InGameSceneManager::Instance) InGameSceneManager::Instance->ArenaLoadingDone(*this);
}

// The track's own ramps and obstacles; a race adds its own.
void EnvironmentManager::ListWhatStandsOnRoad() const {
    const Object& track = GetObject();
    for (std::size_t i = 0; i < track.GetChildCount(); ++i) {
        TrackRamp* ramp = track.GetChild(i).Get<TrackRamp>();
        auto* obstacle = track.GetChild(i).Get<ObstacleNonBreakableStatic>();
        if (!ramp && !obstacle) continue;
        const Object& where = ramp ? FindNamed(ramp->GetObject(), "Trigger") : obstacle->GetObject();
        for (const auto& checkPoint : m_checkPointParent->m_checkPointsList) {
            if (!checkPoint->IsInside(where.GetWorldPose().position)) continue;
            if (ramp) checkPoint->m_allRampOnCheckPoint.push_back(ramp);
            else checkPoint->m_staticObstaclesOnCheckPoint.push_back(obstacle);
        }
    }
}

void EnvironmentManager::ApplyDeveloperSwitches() const {
    if (Utilities::m_disableSideWall)
        for (const auto& wall : {m_sideWallLeft, m_sideWallRight}) wall->SetActive(false);
    if (Utilities::m_disableEnvironment)
        for (const auto& object : m_enviornmentObjects) object->SetActive(false);
    if (const auto& quality = QualityControl::QualitySetting::Instance) quality->Show(); // for m_disablePPS
}
