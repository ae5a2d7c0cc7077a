#pragma once
// The anchors of a track's scene, which the race takes over.
#include "engine/core/Object.h"
#include "game/shell/scenes/eScenes.h"

#include <vector>

class CheckPoint;
class CheckPointParent;
class GameplayStartEndGate;

class EnvironmentManager : public engine::Component {
public:
    static EnvironmentManager* SharedInstance() { return instance; }

    eScenes m_currentScene = eScenes::None;
    engine::Ref<engine::Object> m_bikeParent, m_obstacleParentObject;
    engine::Ref<CheckPointParent> m_checkPointParent;
    engine::Ref<engine::Object> m_sideWallLeft, m_sideWallRight;
    std::vector<engine::Ref<engine::Object>> m_enviornmentObjects; // the scenery
    engine::Maybe<CheckPoint> m_FTUE_VehicleStartCP, m_FTUE_TurnFrontCP;
    engine::Ref<GameplayStartEndGate> m_startGate, m_endGate;
    float m_roadWidthFromCenter = 22; // metres, where it is narrowest

    void OnStart() override;

private:
    void ListWhatStandsOnRoad() const;
    void ApplyDeveloperSwitches() const;
    static inline engine::Ref<EnvironmentManager> instance;
};
